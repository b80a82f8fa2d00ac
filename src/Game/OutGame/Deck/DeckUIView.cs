using System.Globalization;
using Ostra.OutGame.TeamRank;
using Ostra.OutGame.UI;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Deck;

/// <summary>The screen of the decks: choose, have the best chosen, save, go back.</summary>
public sealed class DeckUIView : SimpleViewBase
{
    const int TapGuard = 1000;

    Image _currentDeckRankImage = null!, _cacheDeckRankImage = null!;
    Text _currentDeckRankPower = null!, _cacheDeckRankPower = null!;
    Node[] _cacheDeckRankObj = [];
    DeckSlideBoxAreaView _deckSlideBoxAreaView = null!;
    CommonButton _recommendButton = null!, _yesButton = null!, _backButton = null!;
    ClipPlayer[] _animeList = [];

    public override void Setup()
    {
        Bind(_yesButton, SoundCatalogue.Se.Collect, () => Node.Run(SaveAsync));
        Bind(_backButton, SoundCatalogue.Se.Close, GoBack);
        Bind(_recommendButton, SoundCatalogue.Se.Collect, AskForRecommendation);
        _deckSlideBoxAreaView.IsChangeDeck.Subscribe(_yesButton.SetInteractable).AddTo(this);

        var decks = DeckStore.Instance;
        decks.DecksSaved.Subscribe(_ => Tell("deck_complete_save_popup_desc")).AddTo(this);
        decks.NoRecommendation.Subscribe(_ => Tell("deck_fail_save_stage_limit_popup_desc")).AddTo(this);
        decks.SaveRefused.Subscribe(_ => Tell("deck_fail_save_popup_desc")).AddTo(this);
        decks.DeckRankShown.Subscribe(rank =>
        {
            _currentDeckRankImage.Sprite = ResourceLoader.LoadTeamRankThumbnail(rank.DeckRankType);
            _currentDeckRankPower.Value = $"{rank.MaxValue:N0}";
            ShowRise(false, rank);
        }).AddTo(this);
        decks.RankPreview.Subscribe(preview => ShowRise(preview.IsRise, preview.Rank)).AddTo(this);
        decks.RankUpResult.Subscribe(TeamRankPopup.ShowRise).AddTo(this);
        _deckSlideBoxAreaView.Setup();
        decks.CharacterCandidates.Subscribe(candidates => Pick(candidates, canRemove: candidates.SlotNumber != 1)).AddTo(this);
        decks.SupportCardCandidates.Subscribe(candidates => Pick(candidates, canRemove: true)).AddTo(this);
        foreach (var anime in _animeList) anime.Play("Show");

        void Bind(CommonButton button, string sound, Action tapped)
        {
            button.Setup(sound, TapGuard);
            button.OnClickDefendChattering.Subscribe(_ => tapped()).AddTo(this);
        }
    }

    void ShowRise(bool isRise, DeckRankDto rank)
    {
        foreach (var part in _cacheDeckRankObj) part.Active = isRise;
        if (!isRise) return;
        _cacheDeckRankImage.Sprite = ResourceLoader.LoadTeamRankThumbnail(rank.DeckRankType);
        _cacheDeckRankPower.Value = $"{rank.MaxValue:N0}";
    }

    void Pick(DeckCandidates candidates, bool canRemove)
    {
        var popup = AppServices.PopupProvider.Provide<InventoryListPopup>("Prefab/Popup/InventoryListPopup");
        popup.SetupSelect(candidates.Items, canRemove);
        popup.YesButtonInput.OnClickOnce.Where(_ => popup.SelectedId != 0).Subscribe(_ => Apply(new PickDeckMemberAction(popup.SelectedId))).AddTo(popup);
        popup.RemoveButtonInput.OnClickOnce.Subscribe(_ => Apply(new PickDeckMemberAction(0))).AddTo(popup);
    }

    static void Apply<T>(T edit)
    {
        EventBus.Instance.Publish(edit);
        if (!TellRefusal()) EventBus.Instance.Publish(new ApplyDeckEditAction());
    }

    /// <returns>Whether the store has refused what was asked last.</returns>
    public static bool TellRefusal()
    {
        var result = DeckStore.Instance.ValidationResult.CurrentValue;
        if (result.Code == DeckValidationCode.Success) return false;
        ErrorPopupUtility.ShowClosePopup(LocalizedText.Get("failed-change-deck-text"), string.Format(CultureInfo.CurrentCulture, LocalizedText.Get("const-error-code"), (int)result.Code));
        return true;
    }

    void AskForRecommendation()
    {
        var question = AppServices.PopupProvider.Provide<CommonPopup>(PopupPaths.CommonPopup);
        question.Setup(PopupTexts.Confirm, CommonTexts.GetText("deck_recommend_popup_desc"), "OK", PopupTexts.Close);
        question.YesButtonInput.OnClickOnce.Subscribe(_ => Apply(new RecommendDeckAction(_deckSlideBoxAreaView.CurrentDeckId, []))).AddTo(question);
    }

    async Task SaveAsync()
    {
        EventBus.Instance.Publish(new ValidateDecksAction());
        if (TellRefusal()) return;
        try
        {
            await EventBus.Instance.PublishAsync(new SaveDecksAction(true), Node.Life);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Log.Exception(failure);
            ErrorPopupUtility.ShowClosePopup(LocalizedText.Get("failed-change-deck-text"), failure.Message);
        }
    }

    void GoBack()
    {
        if (!_deckSlideBoxAreaView.IsChangeDeck.CurrentValue)
        {
            Leave();
            return;
        }
        var question = AppServices.PopupProvider.Provide<CommonPopup>(PopupPaths.CommonPopup);
        question.Setup(PopupTexts.Confirm, CommonTexts.GetText("deck_without_save_popup_desc"), LocalizedText.Get("deck-ui-view-exit-deck-scene-popup-button-yes"), PopupTexts.Close);
        question.YesButtonInput.OnClickOnce.Subscribe(_ => Leave()).AddTo(question);
    }

    void Leave()
    {
        foreach (var anime in _animeList) anime.Play("Hide");
        EventBus.Instance.Publish(new ExitDeckSceneAction());
    }

    static void Tell(string text) => AppServices.PopupProvider.Provide<CommonPopup>(PopupPaths.CommonPopup).Setup(PopupTexts.Confirm, CommonTexts.GetText(text), "OK");
}
