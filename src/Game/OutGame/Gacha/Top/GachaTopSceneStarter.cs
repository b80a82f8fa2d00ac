/*
 * Starts and closes the gacha's top screen. On launch it sets up the views, then the store that
 * feeds them, and finally refreshes the badges. On leaving, it plays the closing clips of two
 * panels either before or after the base class's unloading, depending on the next scene.
 */
using Ostra.Stores;

namespace Ostra.OutGame.Gacha;

public sealed class GachaTopRootView : SimpleRootView;

/// <summary>The place where couriers and keepsakes are recruited.</summary>
public sealed class GachaTopSceneStarter : OstraSceneStarter<GachaTopSceneContext>
{
    const string HideAnimationKey = "Hide";

    /// <summary>
    /// If the player goes to one of these scenes, the closing animation of the gacha's panels is visible. Otherwise the loading screen covers it.
    /// </summary>
    static readonly HashSet<string> UncoveredScenes = [SceneNames.OutGameHeader, SceneNames.OutGameFooter, SceneNames.OutGameGacha];

    GachaTopRootView _rootView = null!;
    [States(HideAnimationKey)]
    ClipPlayer _gachaInfoAnime = null!;
    [States(HideAnimationKey)]
    ClipPlayer _gachaDetailInfoAnime = null!;

    protected override bool ClearsBus => true;
    protected override GachaTopSceneContext CreateDefaultContext() => new(0);

    protected override void OnStart()
    {
        base.OnStart();
        OpenHeaderAndFooter(HeaderDisplayMode.SeparateCoinOnly);
    }

    protected override async Task OnLaunchAsync(CancellationToken token)
    {
        GachaMusic.Start();
        // Comes before the store starts, because views subscribe to the store in their Setup and
        // would otherwise risk missing its first events.
        _rootView.Setup();
        GachaTopStore.Instance.Initialize(Context.GachaId);
        GachaTopStore.Instance.Launch();
        GachaAPI.MarkOpenGachasSeen();
        await BadgeStore.Instance.RefreshAsync(token, fetchFriendRequests: false, NotificationType.HasNewHideOutRewards);
    }

    public override async Task PrepareUnloadSceneAsync(string nextSceneName, CancellationToken token)
    {
        HideHeaderAndFooter();
        // For a scene outside the set, the base class's part runs first and the panels close
        // behind the loading screen. For OutGameGacha the panels close first, in view.
        var isCoveredFirst = !UncoveredScenes.Contains(nextSceneName);
        if (isCoveredFirst) await base.PrepareUnloadSceneAsync(nextSceneName, token);
        // Both clips run together, and the longer one decides the wait.
        await Task.WhenAll(_gachaInfoAnime.PlayClosing(HideAnimationKey, token), _gachaDetailInfoAnime.PlayClosing(HideAnimationKey, token));
        if (!isCoveredFirst) await base.PrepareUnloadSceneAsync(nextSceneName, token);
    }
}
