using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Event;

public sealed class RaidEventTopRootView : SimpleRootView;

/// <summary>The main screen of a raid, reached from its banner and from its battles.</summary>
public sealed class RaidEventTopSceneStarter : TownSceneStarter<RaidEventTopSceneContext>
{
    RaidEventTopRootView _rootView = null!;
    RaidEventTopUIView _mainUIView = null!;
    int _dummyRaidId = 2;

    protected override HeaderDisplayMode Header => HeaderDisplayMode.RaidEvent;

    /// <summary>Null if the event's music is playing already, so that it continues from one page to the next.</summary>
    protected override string? Music
    {
        get
        {
            if (RaidMasterAPI.GetRaidBase(Context.RaidEventId) is not { } raid) return null;
            var music = SoundCatalogue.Bgm.Root + raid.TopBgm;
            return AudioMixerOperator.Instance.IsPlayingClipOnGroup(SoundCatalogue.Group.Bgm.Root, music) ? null : music;
        }
    }

    protected override RaidEventTopSceneContext CreateDefaultContext() => new(_dummyRaidId);

    protected override void SetUp()
    {
        RaidEventStore.Instance.Initialize(Context.RaidEventId);
        _rootView.Setup();
        SceneNavigator.SetReturnScene(SceneNames.RaidEventTop, Context with { ReturnStageDetail = null });
    }

    protected override Task OnLaunchAsync(CancellationToken token) =>
        BadgeStore.Instance.RefreshAsync(token, fetchFriendRequests: true, NotificationType.HasNewHideOutRewards);

    protected override void OnLaunched() => Node.Run(async () =>
    {
        await _mainUIView.ArriveAsync();
        if (Context.ReturnStageDetail is { } stage) _mainUIView.Prepare(stage.StageId);
        // Send the scores that earlier battles couldn't send.
        await EventRankings.SendAsync(EventKind.Raid, Context.RaidEventId, Node.Life);
    });

    public override async Task PrepareUnloadSceneAsync(string nextSceneName, CancellationToken token)
    {
        await _mainUIView.PlayHide(token);
        await base.PrepareUnloadSceneAsync(nextSceneName, token);
    }
}
