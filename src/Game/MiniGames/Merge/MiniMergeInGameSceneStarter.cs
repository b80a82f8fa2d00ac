using Ostra.Stores;
using Shared.Audio;

namespace Ostra.Merge.InGame;

/// <summary>The merge game. It has the whole screen for itself.</summary>
public sealed class MiniMergeInGameSceneStarter : OstraSceneStarter<MiniMergeInGameSceneContext>
{
    SimpleRootView _rootView = null!;

    protected override bool ClearsBus => true;
    protected override bool HasTapEffect => false;
    protected override MiniMergeInGameSceneContext CreateDefaultContext() => new(2);

    protected override void OnLaunch()
    {
        if (MiniGameMasterAPI.GetMiniGameEntity(Context.MiniGameId) is { BgmFileName.Length: > 0 } game) PlayBgm(SoundCatalogue.Bgm.Root + game.BgmFileName);
        MergeGameModel.Instance.RegisterHandlers();
        MergeGameModel.Instance.Initialize(Context.MiniGameId);
        MiniGameMissionStore.Instance.Initialize(Context.MiniGameId);
        _rootView.Setup();
    }

    protected override void OnLaunched() => EventBus.Instance.Publish(new MergeGameStartMessage());

    protected override Task<bool> CheckAfterPauseAsync() => ResumeCheck.SignInAsync(Node.Life);

    protected override void OnDestroy()
    {
        Physics.Running = true;
        base.OnDestroy();
    }
}
