using Ostra.Stores;

namespace Ostra.OutGame.Event;

/// <summary>The base of both screens of a prize box. They need the same stores, and there is no loading screen between them.</summary>
public abstract class BoxGachaSceneStarter<TContext> : OstraSceneStarter<TContext> where TContext : SceneContextBase
{
    SimpleRootView _rootView = null!;

    protected override bool ClearsBus => true;
    protected override IReadOnlyList<string> SeamlessScenes =>
        [SceneNames.RaidEventGachaTop, SceneNames.RaidEventGachaResult, SceneNames.MarathonEventGachaTop, SceneNames.MarathonEventGachaResult];
    protected abstract PrizeBoxEvent Prizes { get; }

    protected override void OnLaunch()
    {
        BoxGachaStore.Instance.Initialize(Prizes.BoxGachaId);
        _rootView.Setup();
        // If the event has ended during a battle, the player comes here directly, without the event's music.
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
