/*
 * Runs the shared flow of deck editing, for which derived screens supply the store, texts and
 * steps such as Recommend and Validate. A change takes two steps: it is tried first, then the
 * store's ValidationResult decides between an error popup and ApplyDeckEditAction. Saving likewise
 * validates before it calls SaveDecksAsync. Candidates from the store open a popup for picking,
 * and leaving goes through AskToLeave, which asks about unsaved changes. Other pages reach the
 * open editor through LeaveFor.
 */
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Deck;

/// <summary>The base of the screens for editing decks. It handles choosing members, recommendations, saving and leaving.</summary>
public abstract class DeckEditView : SimpleViewBase
{
    /// <summary>
    /// The editor set up last. It is not cleared when the screen goes away, so LeaveFor has to
    /// check that it is still alive.
    /// </summary>
    static DeckEditView? _openEditor;

    protected DeckSlideBoxAreaView _deckSlideBoxAreaView = null!;
    protected CommonButton _recommendButton = null!, _yesButton = null!, _backButton = null!;
    ClipPlayer[] _animeList = [];

    protected abstract IDeckEditStore Store { get; }

    /// <summary>Whether the tutorial guides the player. The buttons then only react through its arrows.</summary>
    protected virtual bool IsGuided => false;

    /// <summary>Whether every deck needs a leader, who can be exchanged but not removed.</summary>
    protected abstract bool NeedsLeader { get; }
    protected abstract string RecommendQuestion { get; }
    protected abstract string LeaveLabel { get; }

    protected abstract void Recommend();
    protected abstract void Validate();
    protected abstract Task SaveDecksAsync();
    protected abstract void Exit();

    public override void Setup()
    {
        _openEditor = this;
        // The store is activated before anything subscribes to it, and the activation ends
        // together with this view.
        Store.Activate().AddTo(this);
        _yesButton.WhenTapped(() => Node.Run(SaveAsync), SoundCatalogue.Se.Collect, () => !IsGuided);
        _recommendButton.WhenTapped(() => AskForRecommendation(), SoundCatalogue.Se.Collect, () => !IsGuided);
        _backButton.WhenTapped(() => AskToLeave(Leave), SoundCatalogue.Se.Close);
        _deckSlideBoxAreaView.IsChangeDeck.Subscribe(_yesButton.SetInteractable).AddTo(this);
        _deckSlideBoxAreaView.Setup(Store);
        Store.DecksSaved.Subscribe(_ => OnSaved(Tell("deck_complete_save_popup_desc"))).AddTo(this);
        Store.SaveRefused.Subscribe(_ => Tell("deck_fail_save_popup_desc")).AddTo(this);
        // Slot 1 is the leader's. Where a leader is needed, that slot offers no removal, while the
        // other slots still do.
        Store.CharacterCandidates.Subscribe(candidates => Pick(ItemType.Character, candidates,
            canRemove: !NeedsLeader || candidates.SlotNumber != 1)).AddTo(this);
        Store.SupportCardCandidates.Subscribe(candidates => Pick(ItemType.SupportCard, candidates, canRemove: true)).AddTo(this);
        PlayAnime("Show");
    }

    protected virtual void OnSaved(CommonPopup message) { }

    void Pick(ItemType kind, DeckCandidates candidates, bool canRemove)
    {
        var popup = AppServices.PopupProvider.Provide<InventoryListPopup>();
        popup.SetupSelect(kind, candidates.Items, candidates.Limits, canRemove);
        // An id of 0 means that nothing is selected, so yes does nothing then. The same 0 sent by
        // the remove button below empties the place.
        popup.YesButtonInput.OnClickOnce.Where(_ => popup.SelectedUniqId != 0)
            .Subscribe(_ => Apply(new PickDeckMemberAction(popup.SelectedUniqId))).AddTo(popup);
        popup.RemoveButtonInput.OnClickOnce.Subscribe(_ => Apply(new PickDeckMemberAction(0))).AddTo(popup);
    }

    void Apply(PickDeckMemberAction pick)
    {
        // The result is read right after this call, so the store must have handled the pick by the
        // time Publish returns.
        EventBus.Instance.Publish(pick);
        ApplyUnlessRefused();
    }

    protected void ApplyUnlessRefused()
    {
        if (!TellRefusal(Store)) EventBus.Instance.Publish(new ApplyDeckEditAction());
    }

    /// <summary>If the store has refused the last change, tells the player why, and returns true.</summary>
    public static bool TellRefusal(IDeckEditStore store)
    {
        // Reads the current value only, so it has to be called directly after the change or
        // validation it should report on.
        var result = store.ValidationResult.CurrentValue;
        if (result.Code == DeckValidationCode.Success) return false;
        ErrorPopupUtility.ShowClosePopup(LocalizedText.Get("failed-change-deck-text"),
            LocalizedText.Format("const-error-code", result.Message));
        return true;
    }

    /// <summary>
    /// While the tutorial guides, yes applies nothing here; the derived screen then has to call
    /// ApplyRecommendation itself.
    /// </summary>
    protected CommonPopup AskForRecommendation() => Notices.Ask(PopupTexts.Confirm, CommonTexts.GetText(RecommendQuestion), () =>
    {
        if (!IsGuided) ApplyRecommendation();
    });

    protected void ApplyRecommendation()
    {
        Recommend();
        ApplyUnlessRefused();
    }

    protected async Task SaveAsync()
    {
        // Refreshes ValidationResult for the decks as they are now; a refusal ends the method
        // before anything is sent.
        Validate();
        if (TellRefusal(Store)) return;
        try
        {
            await SaveDecksAsync();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Log.Exception(failure);
            ErrorPopupUtility.ShowClosePopup(LocalizedText.Get("failed-change-deck-text"), failure.Message);
        }
    }

    /// <summary>Leaves for another screen. Pages that can lie on top of this one use it, so that the player is asked about unsaved changes first.</summary>
    public static void LeaveFor(Action leave)
    {
        // Without a living editor there is nothing to lose, so the action runs at once.
        if (_openEditor.IsAlive()) _openEditor!.AskToLeave(leave);
        else leave();
    }

    void AskToLeave(Action leave)
    {
        // Stored before the question, so the deck in view is remembered even if the player decides
        // to stay.
        Store.LastShownDeckId = _deckSlideBoxAreaView.CurrentDeckId;
        if (_deckSlideBoxAreaView.IsChangeDeck.CurrentValue)
            Notices.Ask(PopupTexts.Confirm, CommonTexts.GetText("deck_without_save_popup_desc"), leave, yes: LocalizedText.Get(LeaveLabel));
        else leave();
    }

    /// <summary>
    /// Only the back button comes this way. Through LeaveFor the caller's action replaces both the
    /// animation and Exit.
    /// </summary>
    void Leave()
    {
        PlayAnime("Hide");
        Exit();
    }

    protected void PlayAnime(string state)
    {
        foreach (var anime in _animeList) anime.Play(state);
    }

    protected static CommonPopup Tell(string text) => Notices.Tell(PopupTexts.Confirm, CommonTexts.GetText(text));
}
