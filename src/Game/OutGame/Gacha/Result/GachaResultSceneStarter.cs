using Ostra.Stores;

namespace Ostra.OutGame.Gacha;

/// <summary>Shows what was drawn.</summary>
public sealed class GachaResultSceneStarter : OstraSceneStarter<GachaResultSceneContext>
{
    GachaResultRootView _rootView = null!;

    protected override bool ClearsBus => true;
    protected override GachaResultSceneContext CreateDefaultContext() => new(false, "", null);

    protected override async Task OnLaunchAsync(CancellationToken token)
    {
        var results = Context.GachaResult?.Items ?? [];
#if DEBUG
        if (results.Count == 0) results = await Debugging.GachaPreview.DrawAsync();
#endif
        if (results.Count == 0)
        {
            GachaPopups.GoToTop(0);
            return;
        }
        GachaResultStore.Instance.Initialize(results, Context.SkipsAll);
        _rootView.Setup(Context.GachaTopSceneName);
        GachaResultStore.Instance.Launch();
        await BadgeStore.Instance.RefreshAsync(token, fetchFriendRequests: false, NotificationType.HasNewHideOutRewards);
        GachaMusic.PlayIfSilent();
    }

    public override Task PrepareUnloadSceneAsync(string nextSceneName, CancellationToken token) => Task.CompletedTask;
}
