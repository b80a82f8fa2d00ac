using Ostra.Stores;
using Shared.Audio;

namespace Ostra.MiniGames;

/// <summary>The screen with the missions of one mini-game.</summary>
public sealed class MiniGameMissionSceneStarter : MiniGameMenuSceneStarter<MiniGameMissionSceneContext, MiniGameMissionBaseView>
{
    int _dummyMiniGameId = 1;

    protected override MiniGameMissionSceneContext CreateDefaultContext() => new(_dummyMiniGameId, MissionCategory.Daily);

    protected override void OnLaunch()
    {
        var missions = MiniGameMissionStore.Instance;
        missions.Open(Context.MiniGameId);
        // If there is no such game, `Open` returns to the list of all games.
        if (missions.Master is not { } game) return;
        missions.SourceSceneName = Context.SourceSceneName;
        base.OnLaunch();
        EventBus.Instance.Publish(new InitializeMiniGameMissionAction(Context.MissionKind));
        if (game.BgmFileName.Length > 0) PlayBgm(SoundCatalogue.Bgm.Root + game.BgmFileName);
    }
}
