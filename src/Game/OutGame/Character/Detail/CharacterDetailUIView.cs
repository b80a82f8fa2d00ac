/*
 * Binds the details of a courier to CharacterDetailStore and sends the buttons' requests to the
 * EventBus. The scene the page was opened from decides which ways to level up are offered. A
 * previewed outfit switches the page to the picture through CharacterDetailUIControlView, which is
 * set up last.
 */
using Ostra.OutGame.Deck;
using Ostra.Stores;

namespace Ostra.OutGame.Character;

/// <summary>The numbers of a courier, and the ways to raise them.</summary>
public sealed class CharacterDetailUIView : SimpleViewBase
{
    /// <summary>
    /// Previous scenes for which the page itself offers the button to level up.
    /// </summary>
    static readonly string[] ScenesWithGrowButton = [SceneNames.OutGameCharacterTop, SceneNames.OutGameDeck, SceneNames.OutGameGamePass];

    CommonButton _gotoGrowUpButton = null!, _hideOutActionListButton = null!, _showCharaVisualButton = null!;
    CharacterStatusView _characterStatusView = null!;
    CharacterDetailUIControlView _uiControlView = null!;
    bool _canGrowFromMoves;

    public override void Setup()
    {
        var store = CharacterDetailStore.Instance;
        _gotoGrowUpButton.WhenTapped(() => DeckEditView.LeaveFor(() => EventBus.Instance.Publish(new GoToLevelUpgradeAction())));
        _showCharaVisualButton.WhenTapped(() => _uiControlView.ShowCharacterVisualUI());
        store.OnShowStatus.Subscribe(_characterStatusView.Setup).AddTo(this);
        store.OnPreviousScene.Subscribe(scene =>
        {
            _gotoGrowUpButton.Node.Active = ScenesWithGrowButton.Contains(scene);
            // Stricter than the button above: coming from OutGameDeck, the page shows its button,
            // but the popup of hideout actions hides its own.
            _canGrowFromMoves = scene == SceneNames.OutGameCharacterTop;
        }).AddTo(this);
        _hideOutActionListButton.WhenTapped(() => EventBus.Instance.Publish(new ShowHideoutActionsAction()));
        store.OnShowHideoutActions.Subscribe(ShowMoves).AddTo(this);
        store.OnPreviewCostume.Subscribe(_ => _uiControlView.ShowCharacterVisualUI()).AddTo(this);
        _uiControlView.Setup();
    }

    void ShowMoves(IReadOnlyList<HideoutAction> moves)
    {
        // An empty list gets a notice in place of a popup without rows.
        if (moves.Count == 0)
        {
            Notices.TellWithClose(LocalizedText.Get("character-detail-ui-view-no-hide-out-action-list-popup-title"),
                CommonTexts.GetText("nothing_hideout_aciton_desc"),
                LocalizedText.Get("character-detail-ui-view-no-hide-out-action-list-popup-close-button"));
            return;
        }
        var popup = AppServices.PopupProvider.Provide<SimpleHideoutActionPopup>();
        // Bound to the popup, so the subscription ends with it and not with this view.
        popup.YesButtonInput.OnClickOnce.Subscribe(_ => EventBus.Instance.Publish(new GoToLevelUpgradeAction())).AddTo(popup);
        popup.Setup(moves, _canGrowFromMoves);
    }
}
