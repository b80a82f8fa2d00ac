using Ostra.OutGame.Map;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Event.Marathon;

/// <summary>The map of a marathon, reached from its banner and from its battles.</summary>
public sealed class MarathonEventMapSceneStarter : MapSceneStarterBase<MarathonEventMapSceneContext>
{
    // Only used if the scene is started directly, without a context.
    int _dummyMarathonId = 1;
    int[] _dummyMarathonDetailIds = [11];

    protected override MarathonEventMapSceneContext CreateDefaultContext() => new(_dummyMarathonId, _dummyMarathonDetailIds);

    protected override async Task OnLaunchAsync(CancellationToken token)
    {
        LookForOffers();
        MarathonEventModel.Instance.Initialize(Context.EventId);
        SetUpView();
        // Spread the work over two frames, or the loading screen would halt.
        await Wait.Frame(token);
        if (Context.ReturnStageDetail is { } stage)
            MarathonMapModel.Instance.FieldShown.Take(1)
                .Subscribe(_ => EventBus.Instance.Publish(new MarathonShowStageDetailAction(stage.StageId, stage.StageLevel))).AddTo(this);
        MarathonMapModel.Instance.Load(Context.StageDetailId, Context.StageCleared, Context.HighlightResult, Context.EventId,
            Context.DetailIds);
        await BadgeStore.Instance.RefreshAsync(token, fetchFriendRequests: true);
        AudioMixerOperator.Instance.Stop(SoundCatalogue.Group.Bgm.Root);
        AudioMixerOperator.Instance.Play(SoundCatalogue.Group.Bgm.Root,
            SoundCatalogue.Bgm.Root + (MarathonMasterAPI.GetMarathonEntity(Context.EventId)?.MapBgm ?? "bgm_map"), isLoop: true, bindOnScene: false);
        // If the player returns to this scene later, don't show the results of the last battle again.
        SceneNavigator.SetReturnScene(SceneNames.MarathonEventMap,
            Context with { StageDetailId = 0, StageCleared = false, HighlightResult = false, ReturnStageDetail = null });
        ShowHeaderAndFooter();
        // Send the scores that earlier battles couldn't send, without waiting for it.
        Node.Run(() => EventRankings.SendAsync(EventKind.Marathon, Context.EventId, Node.Life));
    }
}
