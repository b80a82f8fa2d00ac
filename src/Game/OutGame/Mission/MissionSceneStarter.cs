using Ostra.Stores;

namespace Ostra.OutGame.Mission;

public sealed class MissionRootView : SimpleRootView;

/// <summary>Shows the daily, main and limited-time missions.</summary>
public sealed class MissionSceneStarter : OstraSceneStarter<MissionSceneContext>
{
    const string ShowAnimationKey = "Show", HideAnimationKey = "Hide";

    MissionRootView _rootView = null!;
    [States(ShowAnimationKey, HideAnimationKey)]
    List<ClipPlayer> _animeList = [];

    protected override bool ClearsBus => true;
    protected override MissionSceneContext CreateDefaultContext() => new(MissionCategory.Daily, 0);

    protected override void OnStart()
    {
        base.OnStart();
        OpenHeaderAndFooter();
    }

    protected override void OnLaunch()
    {
        _rootView.Setup();
        var missions = MissionStore.Instance;
        missions.Open(Context.MissionKind, Context.MissionId);
        missions.SceneText = Context.SourceSceneName;
        PlayOutGameBgm(Context.SourceSceneName);
        ShowHeaderAndFooter();
        foreach (var animation in _animeList) animation.Play(ShowAnimationKey);
    }

    protected override void OnLaunched()
    {
        TutorialStore.Instance.ShowTutorialIfNew(TutorialType.Mission);
        EventBus.Instance.Publish(new ShowCompletedMissionsAction());
    }

    /// <summary>Hides the panels while the loading screen appears.</summary>
    public override async Task PrepareUnloadSceneAsync(string nextSceneName, CancellationToken token)
    {
        HideHeaderAndFooter();
        foreach (var animation in _animeList) animation.Stop();
        await Task.WhenAll([.. _animeList.Select(animation => animation.PlayClosing(HideAnimationKey, token)),
            base.PrepareUnloadSceneAsync(nextSceneName, token)]);
    }
}
