/*
 * Connects the puzzle's helping buttons to the game state and keeps them up to date. The handlers
 * use the state and the view, so Setup calls BindHelpers last. A tap either runs its action
 * directly or opens a popup that gets the action as a callback. Undoing, adding and starting over
 * check their limit themselves, change the state, let the view follow and end with RefreshHelpers.
 * That method also runs when the move count changes or a pass is bought.
 */
using Ostra.Nuts.InGame.SortPuzzle;
using Ostra.Stores;

namespace Ostra.Nuts.InGame;

// The helping buttons: undo, the extra bolt, starting over, and leaving.
partial class SortPuzzlePresenter
{
    NutsInGameModel _model = null!;
    NutsRevertLimits _reverts = null!;
    NutsPlayLimits _plays = null!;

    void BindHelpers(NutsInGameModel model)
    {
        _model = model;
        _reverts = new(model.MiniGameId);
        _plays = new(model.MiniGameId, MiniGameType.Nuts);
        // Covers the common buttons found under the UI node at this moment; one added later would
        // still answer while nuts fly.
        foreach (var button in _ui.Node.All<CommonButton>()) button.CanAnswer = () => !IsBusy;
        Bind(_ui.RevertItemButton.OnClick, OnRevert);
        Bind(_ui.AddContainerItemButton.OnClickDefendChattering, OnAddContainer);
        Bind(_ui.ResetItemButton.OnClickDefendChattering, OnReset);
        Bind(_ui.TopButton.OnClickGroupDefendChattering, AskToLeave);
        Bind(_ui.TutorialButton.OnClickGroupDefendChattering, () => TutorialStore.Instance.ShowHelpPages(TutorialType.MiniNuts));
        // The 0 only gives both streams the same type: RefreshHelpers ignores the value and reads
        // the state itself.
        _state.MoveCount.Merge(GoldPass.Bought.Select(_ => 0)).Subscribe(_ => RefreshHelpers()).AddTo(this);
    }

    void Bind(Observable<Unit> taps, Action action) => taps.Subscribe(_ => action()).AddTo(this);

    /// <summary>
    /// Loads the plays again on each call, so that a pass bought during the stage counts at once.
    /// </summary>
    NutsPlayStatus PlayStatus()
    {
        _plays.Load(GoldPass.IsActive);
        return _plays.Status();
    }

    void RefreshHelpers()
    {
        var hasMoved = _state.MoveCount.CurrentValue > 0;
        var reverts = _reverts.GetRevertStatus(GoldPass.IsActive);
        _ui.ShowReverts(reverts);
        // Without a pass, the buttons stay enabled: the popup that they open offers one.
        _ui.RevertItemButton.SetInteractable(hasMoved && (reverts.CanRevert || !GoldPass.IsActive));
        _ui.ResetItemButton.SetInteractable(hasMoved && (PlayStatus().CanPlay || !GoldPass.IsActive));
        _ui.ShowStuck(_state.IsStuck);
        _ui.ShowAddContainer(!_state.IsAddContainerMaxed && !_hasAdded, !GoldPass.IsActive);
    }

    void OnRevert()
    {
        var status = _reverts.GetRevertStatus(GoldPass.IsActive);
        if (!status.NeedsAd) Revert();
        else NutsAdConfirmPopup.Open(_model.MiniGameId, NutsAdConfirmKind.Revert,
            () => NutsAidStatus.Of(_reverts.GetRevertStatus(GoldPass.IsActive)), Revert);
    }

    void Revert()
    {
        // Checked again, because the popup can call this some time after the button was tapped.
        if (!_reverts.GetRevertStatus(GoldPass.IsActive).CanRevert) return;
        _reverts.CountRevert();
        _view.SnapPieces(_state.Revert());
        VibrationService.Play(VibrateType.Medium);
        RefreshHelpers();
    }

    /// <summary>Whether the extra bolt was used. It can be used once, and again after starting over.</summary>
    bool _hasAdded;

    void OnAddContainer()
    {
        if (GoldPass.IsActive) AddContainer();
        else NutsAdConfirmPopup.Open(_model.MiniGameId, NutsAdConfirmKind.AddContainer, () => new(!_hasAdded, 1, 1), AddContainer);
    }

    void AddContainer()
    {
        if (_hasAdded) return;
        _hasAdded = true;
        // A lifted nut goes back first, so that the layout changes with nothing selected.
        ReturnSelection();
        _state.AddSlot();
        _view.ShowAddPieceContainer();
        // Slots count from 0: after the first addition AddedSlotCount is 1, and the effect plays
        // at slot 0.
        _view.AddedContainerView!.PlayShowEffect(_state.AddedSlotCount - 1);
        VibrationService.Play(VibrateType.Medium);
        RefreshHelpers();
    }

    void ReturnSelection()
    {
        if (_state.ReturnSelection() is { } source) _view.SnapPieces([source]);
    }

    void OnReset() => NutsAdConfirmPopup.Open(_model.MiniGameId, NutsAdConfirmKind.Reset, () => NutsAidStatus.Of(PlayStatus()), StartOver);

    void StartOver()
    {
        if (!PlayStatus().CanPlay) return;
        _model.CountReset();
        // Must come before RefreshHelpers, which offers the extra bolt only while this is false.
        _hasAdded = false;
        _state.ResetToInitialLayout();
        _view.ShowAddPieceContainer();
        VibrationService.Play(VibrateType.Medium);
        RefreshHelpers();
    }

    void AskToLeave() =>
        Notices.Ask(LocalizedText.Get("mini-nuts-go-to-top-popup-title-text"), LocalizedText.Get("mini-nuts-go-to-top-description"),
            () => NutsNavigation.ToTop(_model.MiniGameId),
            LocalizedText.Get("mini-nuts-go-to-in-game-top-text"), LocalizedText.Get("mini-nuts-go-to-top-popup-close-text"));
}
