using Ostra.Nuts.InGame.SortPuzzle.View;
using Shared.Audio;

namespace Ostra.Nuts.InGame;

/// <summary>Runs one game of the nut puzzle, from the first nut to the result.</summary>
public sealed class InGamePresenter : ZQSingletonComponent<InGamePresenter>
{
    Camera _camera = null!;
    Node _tapBlocker = null!;
    InGameUILayout _ui = null!;
    SortPuzzlePresenter _sortPuzzlePresenter = null!;
    NutsInGameModel _model = null!;
    int _miniGameId;

    public void Initialize(int miniGameId)
    {
        _miniGameId = miniGameId;
        _model = new(miniGameId);
        var stage = _model.BuildStageData();
        _ui.Init(_model.StageNumber);
        _sortPuzzlePresenter.Setup(_model, stage);
        SortPuzzleCameraPositionAdjuster.AdjustCamera(_camera, _ui.GetViewAreaViewport(), stage.Position, stage.Placements);
        _sortPuzzlePresenter.Cleared.Subscribe(_ => Node.Run(ShowClearAsync)).AddTo(this);
        App.Quitting.Subscribe(_ => ActionLog.Send(ActionLogType.MiniGameInterruption, $"{miniGameId},{MiniGameType.Nuts}")).AddTo(this);
        StageIntro.Prepare(_sortPuzzlePresenter.View);
    }

    /// <summary>Starts the game. Call it when the scene is visible.</summary>
    public async Task StartAsync()
    {
        try
        {
            await StageIntro.PlayAsync(_sortPuzzlePresenter.View, Node.Life);
        }
        catch (Exception broken) when (Node.IsAlive())
        {
            ShowError("start-effect-error", broken);
            return;
        }
        _tapBlocker.Active = false;
        _sortPuzzlePresenter.SetGameStart();
        Analytics.MiniGamePlay(_model.MiniGameId, _model.StageNumber);
    }

    /// <summary>Reports an error that makes it impossible to go on, and then returns to the mini-game's entrance screen.</summary>
    /// <param name="text">"loading-error", "start-effect-error" or "unknown-error".</param>
    public void ShowError(string text, Exception reason)
    {
        Log.Exception(reason, Node);
        var popup = Notices.Tell(LocalizedText.Get("mini-nuts-error-popup-title"),
            LocalizedText.Get($"mini-nuts-{text}-popup-description"));
        popup.YesButtonInput.OnClickOnce.Subscribe(_ => NutsNavigation.ToTop(_miniGameId)).AddTo(popup);
    }

    async Task ShowClearAsync()
    {
        // Save first, so that the stage counts as solved even if the player leaves now.
        try
        {
            _model.RecordClear();
        }
        catch (Exception unsaved) when (!ErrorPopupUtility.IsDiskFullOrReadOnly(unsaved))
        {
            ShowError("unknown-error", unsaved);
            return;
        }
        Analytics.MiniGameStageClear(_model.MiniGameId, _model.StageNumber);
        _ui.PlayQuenbyClearEffect();
        AudioMixerOperator.PlaySe(SoundCatalogue.Se.MiniGame.NutsIngameClear);
        VibrationService.Play(VibrateType.Medium);
        await Wait.Seconds(NutParameter.Now.DisplayGameClearDelay, Node.Life);
        _sortPuzzlePresenter.OpenAllHiddenPieces();
        var popup = AppServices.PopupProvider.Provide<NutsStageResultPopup>();
        _camera.Blurred = true;
        popup.Setup(_model.MiniGameId, _model.StageNumber);
    }
}
