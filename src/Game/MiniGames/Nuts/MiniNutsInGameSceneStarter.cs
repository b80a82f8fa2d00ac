/*
 * Prepares a visit to the puzzle while the scene launches, and starts the game once it has
 * launched. `OnLaunch` fills the mini-game stores and lets the presenter build the stage;
 * `OnLaunched` marks the game as played and runs the presenter's start. `_isReady` links the two:
 * it becomes true only if `Initialize` returned without an exception.
 */
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.Nuts.InGame;

/// <summary>The nut puzzle. It has the whole screen for itself.</summary>
public sealed class MiniNutsInGameSceneStarter : OstraSceneStarter<MiniNutsInGameSceneContext>
{
    InGamePresenter _presenter = null!;
    SimpleRootView _rootView = null!;
    bool _isReady;

    protected override bool ClearsBus => true;
    protected override bool HasTapEffect => false;
    protected override MiniNutsInGameSceneContext CreateDefaultContext() => new(1);

    protected override void OnLaunch()
    {
        var games = MiniGameMapIconStore.Instance;
        games.Initialize(Context.MiniGameId);
        if (games.SelectedGame is { BgmFileName.Length: > 0 } game) PlayBgm(SoundCatalogue.Bgm.Root + game.BgmFileName);
        MiniGameMissionStore.Instance.Initialize(Context.MiniGameId);
        _rootView.Setup();
        try
        {
            _presenter.Initialize(Context.MiniGameId);
            _isReady = true;
        }
        catch (Exception broken)
        {
            _presenter.ShowError("loading-error", broken);
        }
    }

    protected override void OnLaunched()
    {
        // After a failed load the error popup leads back to the entrance screen, so the game must
        // not start behind it.
        if (!_isReady) return;
        EventBus.Instance.Publish(new MarkMiniGamePlayedAction());
        Node.Run(_presenter.StartAsync);
    }

    protected override Task<bool> CheckAfterPauseAsync() => ResumeCheck.SignInAsync(Node.Life);
}
