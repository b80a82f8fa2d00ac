using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.SkillDeck;

/// <summary>The bike with its six slots above, all parts below.</summary>
public sealed class SkillDeckUiView : SimpleViewBase
{
    const string Texts = "skill-deck-";
    const float ArrowDistance = 50;

    CommonButton _backButton = null!, _partsGachaButton = null!, _bulkBreakButton = null!, _sortButton = null!, _tutorialButton = null!;
    CommonButton _orderButton = null!;
    CommonTextButton _autoBuildButton = null!;
    SkillDeckListController _controller = null!;
    /// <summary>In the order of the types of parts.</summary>
    SelectSkillDeckThumbnailView[] _equipSkillDeckThumbnailList = [];
    Node[] _emptyPlaces = [];
    PowerCellView _powerCellView = null!;
    Node _ascendingOrderObject = null!, _descendingOrderObject = null!, _emptyTextObject = null!, _nothingText = null!;
    Text _countText = null!;
    Noti _filterNoti = null!;
    TutorialShowView _tutorialShowView = null!;

    static SkillDeckStore Store => SkillDeckStore.Instance;

    public override void Setup()
    {
        _backButton.WhenTapped(() => EventBus.Instance.Publish(new SkillDeckGotoPrevSceneAction()), SoundCatalogue.Se.Close);
        foreach (var (i, type) in SkillDeckConverter.AllPartsTypes.Index())
            _equipSkillDeckThumbnailList[i].Button.OnClickGroupDefendChattering.Where(_ => Store.Deck.Parts[type] is not null)
                .Subscribe(_ => OpenPartDetail(Store.Deck.Parts[type]!)).AddTo(this);
        _controller.OnSelectDefendChattering.GroupDefendChattering(ChatteringGroups.Common)
            .Subscribe(cell => OpenPartDetail(cell.Data.Part)).AddTo(this);
        _autoBuildButton.OnClickGroupDefendChattering.Subscribe(_ => ShowRecommendConfirm()).AddTo(this);
        _partsGachaButton.OnClickGroupDefendChattering.Subscribe(_ => GoToPartsGacha()).AddTo(this);
        _bulkBreakButton.OnClickGroupDefendChattering.Subscribe(_ => AskToBreakMany()).AddTo(this);
        _sortButton.OnClickGroupDefendChattering.Subscribe(_ => ShowSortPopup()).AddTo(this);
        _orderButton.OnClick.Subscribe(_ => TurnOrder()).AddTo(this);
        _tutorialButton.OnClickGroupDefendChattering.Subscribe(_ => TutorialStore.Instance.ShowHelpPages(TutorialType.SkillDeckTutorial))
            .AddTo(this);
        Store.BrokenParts.Where(parts => parts.Count > 0).Subscribe(_ => ReloadPartsList(false)).AddTo(this);
        TutorialStore.Instance.Loaded.Take(1).Subscribe(_ => Node.Run(GuideAsync)).AddTo(this);
        TutorialStore.Instance.TutorialCompleted.Where(tutorial => tutorial == TutorialType.SkillDeckTutorial)
            .Subscribe(_ => Node.Run(GuideAsync)).AddTo(this);

        ShowBike(isFirst: true);
        _controller.Setup(Cells(), animate: true);
        ShowCount();
    }

    static List<SkillDeckPartCellData> Cells() => Store.SortedParts().ConvertAll(part => new SkillDeckPartCellData(part));

    void ShowBike(bool isFirst)
    {
        var coins = CurrencyWalletStore.Instance.OstraCoin.CurrentValue;
        var exp = InventoryStore.GetCount(ItemType.PartsExpUp);
        foreach (var (i, type) in SkillDeckConverter.AllPartsTypes.Index())
        {
            var part = Store.Deck.Parts[type];
            _equipSkillDeckThumbnailList[i].Node.Active = part is not null;
            _emptyPlaces[i].Active = part is null;
            if (part is not null) _equipSkillDeckThumbnailList[i].Setup(new(part), coins, exp);
        }
        var power = new PowerDto(Store.Deck.TotalPower(),
            Store.Deck.TotalColorPowers().ToDictionary(color => (int)color.Key, color => color.Value));
        if (isFirst) _powerCellView.Setup(power);
        else _powerCellView.PreviewNotAnime(power);
    }

    void ReloadPartsList(bool keepsPlace)
    {
        _controller.ReloadData(Cells(), keepsPlace);
        ShowCount();
    }

    void ShowCount()
    {
        var shown = Store.SortedParts().Count;
        var owned = Store.OwnedParts.CurrentValue.Count;
        _countText.Value = LocalizedText.Format("number-of-parts-acquisitions-description", shown == owned ? $"{owned}" : $"{shown} / {owned}");
        _filterNoti.SetNoti(Store.PartsConditional.CountFilters());
        _emptyTextObject.Active = !Store.HasParts;
        _nothingText.Active = Store.HasParts && shown == 0;
        var order = Store.PartsConditional.OrderType;
        _ascendingOrderObject.Active = order == SkillDeckPartsOrderType.Ascending;
        _descendingOrderObject.Active = order == SkillDeckPartsOrderType.Descending;
    }

    void TurnOrder()
    {
        EventBus.Instance.Publish(new SkillDeckSavePartsOrderConditionalAction(Store.PartsConditional.IsOrder(SkillDeckPartsOrderType.Ascending)
            ? SkillDeckPartsOrderType.Descending : SkillDeckPartsOrderType.Ascending));
        ReloadPartsList(false);
    }

    void ShowSortPopup()
    {
        var popup = AppServices.PopupProvider.Provide<SkillDeckPartsConditionalOperatorPopup>();
        popup.Decided.Subscribe(wanted =>
        {
            EventBus.Instance.Publish(new SkillDeckSavePartsConditionalAction(wanted));
            ReloadPartsList(false);
        }).AddTo(popup);
        popup.SetUp(Store.PartsConditional);
    }

    void OpenPartDetail(SkillDeckPart part)
    {
        var popup = AppServices.PopupProvider.Provide<PartsDetailPopup>();
        popup.OnClose.Subscribe(_ => ShowBike(isFirst: false)).AddTo(this);
        popup.OnChange.Where(isChanged => isChanged).Subscribe(_ => ReloadPartsList(true)).AddTo(this);
        popup.Setup(new(part), isReadOnly: false);
    }

    static void AskToBreakMany()
    {
        if (Store.BulkBreakable() is { Count: > 0 } parts)
            AppServices.PopupProvider.Provide<PartsBreakConfirmPopup>().Setup(parts, isBulk: true);
        else Notices.TellWithClose(PopupTexts.Confirm, LocalizedText.Get(Texts + "parts-break-target-empty-popup-description"));
    }

    void ShowRecommendConfirm(bool isGuided = false)
    {
        var popup = Notices.Ask(PopupTexts.Confirm, CommonTexts.GetText("skill_deck_recommend_popup_desc"), Recommend, sound: SoundCatalogue.Se.Collect);
        if (isGuided)
            _tutorialShowView.ShowTutorialArrowPopupDelay(popup.YesButton.Node, () =>
            {
                Recommend();
                EventBus.Instance.Publish(new MarkTutorialDoneAction(TutorialType.SkillDeckTutorialEquip));
                popup.Hide();
                _tutorialShowView.ShowTutorialMessagePopup(8);
            });
    }

    void Recommend()
    {
        EventBus.Instance.Publish(new SkillDeckRecommendAction());
        ShowBike(isFirst: false);
        ReloadPartsList(true);
    }

    static void GoToPartsGacha() => SceneNavigator.ChangeScene(new SkillDeckPartsGachaSceneContext(0));

    /// <summary>Leads the player to the draw first, and after it to the button that equips the best parts.</summary>
    async Task GuideAsync()
    {
        // The arrows come after the tutorial's explanations, so wait until these are closed.
        await FreeScreen.WaitAsync(Node.Life);
        if (!TutorialAPI.IsCompleted(TutorialType.SkillDeckTutorial) || TutorialStore.Instance.IsArrowShowing) return;
        if (!TutorialAPI.IsCompleted(TutorialType.SkillDeckTutorialGacha))
        {
            if (SkillDeckPartsGachaStore.Instance.PartsGacha.CurrentValue?.Buttons.Any(button => button.Count > 1) == true)
                _tutorialShowView.ShowTutorialArrowPopupDelay(_partsGachaButton.Node, GoToPartsGacha, ArrowDirection.Down, ArrowDistance);
        }
        else if (!TutorialAPI.IsCompleted(TutorialType.SkillDeckTutorialEquip))
            _tutorialShowView.ShowTutorialArrowPopupDelay(_autoBuildButton.Node, () => ShowRecommendConfirm(isGuided: true),
                ArrowDirection.Down, ArrowDistance);
    }
}
