using Ostra.OutGame.Map;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Event.Idle;

/// <summary>The main screen of the idle event. It first shows what has happened since the last visit, then the ride goes on.</summary>
public sealed class IdleEventTopSceneStarter : OstraSceneStarter<IdleEventTopSceneContext>
{
    IdleEventTopRootView _rootView = null!;
    IdleEventTopUIView _mainUIView = null!;

    static IdleEventModel Ride => IdleEventModel.Instance;

    protected override bool ClearsBus => true;
    protected override IdleEventTopSceneContext CreateDefaultContext() => new(IdleEventAPI.GetOpenEvent()?.IdleId ?? 0);

    protected override void OnStart()
    {
        base.OnStart();
        OpenHeaderAndFooter();
    }

    protected override async Task OnLaunchAsync(CancellationToken token)
    {
        Ride.Initialize();
        _rootView.Setup();
        if (Ride.IsOpen)
        {
            await BadgeStore.Instance.RefreshAsync(token, fetchFriendRequests: true);
            Ride.EnterTopScreen(_mainUIView);
            StoryPlayer.PlayMusic(SoundCatalogue.Bgm.Root + Ride.EventMaster!.TopBgm);
            SceneNavigator.SetReturnScene(SceneNames.IdleEventTop, Context);
        }
        ShowHeaderAndFooter();
    }

    protected override void OnLaunched() => Node.Run(async () =>
    {
        if (!Ride.IsOpen) return;
        await Ride.RunTopScreenSequenceAsync(Node.Life);
        // The player has come back from putting a team together for this stage.
        if (Context.ReturnStageDetail is { } stage)
            EventBus.Instance.Publish(new IdleStageDetailRequestAction(stage.StageId, stage.StageLevel));
    });

    protected override void OnReturned() => EventBus.Instance.Publish(new IdleAppResumedAction());

    public override async Task PrepareUnloadSceneAsync(string nextSceneName, CancellationToken token)
    {
        HideHeaderAndFooter();
        await _mainUIView.PlayHide(token);
        await base.PrepareUnloadSceneAsync(nextSceneName, token);
    }

    protected override void OnDestroy()
    {
        Ride.LeaveTopScreen();
        AudioMixerOperator.Instance.Stop(SoundCatalogue.Group.Bgm.Bgs1);
        base.OnDestroy();
    }
}
