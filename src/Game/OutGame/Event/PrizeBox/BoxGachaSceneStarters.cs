using Ostra.Stores;

namespace Ostra.OutGame.Event;

/// <summary>Both screens of a prize box need the same stores, and go over into each other without a loading screen.</summary>
public abstract class BoxGachaSceneStarter<TContext> : OstraSceneStarter<TContext> where TContext : SceneContextBase
{
    SimpleRootView _rootView = null!;

    protected override bool ClearsBus => true;
    protected override IReadOnlyList<string> NearScenes =>
        [SceneNames.RaidEventGachaTop, SceneNames.RaidEventGachaResult, SceneNames.MarathonEventGachaTop, SceneNames.MarathonEventGachaResult];
    protected abstract PrizeBoxEvent Prizes { get; }

    protected override void OnLaunch()
    {
        BoxGachaStore.Instance.Initialize(Prizes.BoxGachaId);
        _rootView.Setup();
        // The event may have ended during a battle, which then leads here.
        GoOnWithBgm(Prizes.Music);
    }
}

public abstract class BoxGachaTopSceneStarter<TContext> : BoxGachaSceneStarter<TContext> where TContext : SceneContextBase
{
    BoxGachaTopMainView _mainView = null!;

    protected override void OnLaunch()
    {
        base.OnLaunch();
        _mainView.SetupFromEvent(Prizes);
    }
}

public sealed class RaidGachaTopSceneStarter : BoxGachaTopSceneStarter<RaidGachaTopSceneContext>
{
    protected override PrizeBoxEvent Prizes => new(EventKind.Raid, Context.RaidEventId, Context.BoxGachaId);
    protected override RaidGachaTopSceneContext CreateDefaultContext() =>
        new(RaidMasterAPI.GetCurrentRaidBase()?.BoxGachaId ?? 1, RaidMasterAPI.GetCurrentRaidBase()?.RaidId ?? 1);
}

public sealed class MarathonGachaTopSceneStarter : BoxGachaTopSceneStarter<MarathonGachaTopSceneContext>
{
    protected override PrizeBoxEvent Prizes => new(EventKind.Marathon, Context.MarathonEventId, Context.BoxGachaId);
    protected override MarathonGachaTopSceneContext CreateDefaultContext() => new(1, 1);
}

public abstract class BoxGachaResultSceneStarter<TContext> : BoxGachaSceneStarter<TContext> where TContext : SceneContextBase
{
    BoxGachaResultMainView _mainView = null!;

    protected override void OnLaunch()
    {
        base.OnLaunch();
        _mainView.SetupFromEvent(Prizes);
    }

    protected override void OnLaunched() => Node.Run(async () =>
    {
        await _mainView.ShowAsync();
        _mainView.ShowResetPopupIfNeeded();
    });
}

public sealed class RaidEventGachaResultSceneStarter : BoxGachaResultSceneStarter<RaidEventGachaResultSceneContext>
{
    protected override PrizeBoxEvent Prizes => new(EventKind.Raid, Context.RaidEventId, Context.BoxGachaId);
    protected override RaidEventGachaResultSceneContext CreateDefaultContext() => new(2, 2);
}

public sealed class MarathonEventGachaResultSceneStarter : BoxGachaResultSceneStarter<MarathonEventGachaResultSceneContext>
{
    protected override PrizeBoxEvent Prizes => new(EventKind.Marathon, Context.MarathonEventId, Context.BoxGachaId);
    protected override MarathonEventGachaResultSceneContext CreateDefaultContext() => new(1, 1);
}
