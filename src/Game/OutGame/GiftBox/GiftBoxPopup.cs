/*
 * Shows the gift box and keeps it up to date through the store. Switching tabs, collecting gifts
 * and visiting the offer wall all end in a GiftBoxTabAction, and the new list comes back through
 * the store's TabList to SetList, which refreshes the rows, the texts for an empty tab and the
 * button that collects everything. The fields _tab and _keepsScroll carry the state across that
 * round trip, so they have to be set before the action is published.
 */
using Ostra.OutGame.Web;
using Ostra.OutGame.SkillDeck;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.UI.Popup;

/// <summary>The gift box: gifts to collect one by one or all at once, and those collected lately.</summary>
public sealed class GiftBoxPopup : BasePopup
{
    Toggle _unreceivedToggle = null!, _receivedToggle = null!, _receiveStaminaToggle = null!;
    Noti _unreceivedNoti = null!;
    Text _noUnreceivedItemText = null!, _noReceivedItemText = null!;
    GiftBoxController _controller = null!;
    CommonButton _yesButton = null!, _closeButton = null!;
    GiftBoxTab _tab = GiftBoxTab.Unreceived;
    /// <summary>
    /// The list shown last, kept so that the stamina toggle can update the button without loading
    /// the gifts again.
    /// </summary>
    IReadOnlyList<GiftBoxCellData> _gifts = [];

    /// <summary>Whether the next update keeps the scroll position, as after collecting a single gift.</summary>
    bool _keepsScroll;

    public override IButtonInput? YesButtonInput => null;
    public override IButtonInput CloseButtonInput => _closeButton;

    protected override void OnCreate() => TakesEnter = true;

    public void Setup(IReadOnlyList<GiftBoxCellData> gifts)
    {
        // Matches the initial _tab without a Changed event, which would request a list that the
        // caller has already passed in.
        _unreceivedToggle.SetSilently(true);
        _receivedToggle.SetSilently(false);
        // Only the toggle that turns on counts. Without the filter, the one that turns off would
        // request its own tab as well.
        _unreceivedToggle.Changed.Where(isOn => isOn).WithSe(SoundCatalogue.Se.Select).Subscribe(_ => Turn(GiftBoxTab.Unreceived)).AddTo(this);
        _receivedToggle.Changed.Where(isOn => isOn).WithSe(SoundCatalogue.Se.Select).Subscribe(_ => Turn(GiftBoxTab.Received)).AddTo(this);
        _receiveStaminaToggle.Changed.WithSe(SoundCatalogue.Se.Select).Subscribe(_ => OfferAll()).AddTo(this);
        var store = GiftBoxStore.Instance;
        store.TabList.Subscribe(SetList).AddTo(this);
        store.UnreceivedCount.Subscribe(_unreceivedNoti.SetNoti).AddTo(this);
        store.ReceivedItems.Subscribe(ShowReceivedItems).AddTo(this);

        _yesButton.WhenTapped(() => Collect(() => RewardReceiveActions.ReceiveAllGiftsAsync(_receiveStaminaToggle.On, Node.Life), keepsScroll: false),
            SoundCatalogue.Se.Getall);
        // Taps on the received tab are dropped here, because OnCellSelect would otherwise try to
        // collect a gift that the player already has.
        _controller.OnSelectDefendChattering.Where(_ => _tab == GiftBoxTab.Unreceived).Subscribe(cell => OnCellSelect(cell.Data))
            .AddTo(this);
        _closeButton.OnClickOnce.Subscribe(_ => Hide()).AddTo(this);
        OnClose.Subscribe(_ => EventBus.Instance.Publish(new RefreshExchangeEventAction())).AddTo(this);
        SetList(gifts);
        Setup(useDefaultButtonSE: true);
    }

    void Turn(GiftBoxTab tab)
    {
        _tab = tab;
        // Another tab's rows have nothing to do with the old position, so they start at the top.
        _keepsScroll = false;
        EventBus.Instance.Publish(new GiftBoxTabAction(tab));
    }

    void SetList(IReadOnlyList<GiftBoxCellData> gifts)
    {
        // The ad and offer wall rows don't count as gifts: a list with only those two still shows
        // the text for an empty tab, as does an empty list.
        var waiting = gifts.Count(gift => gift.Kind == GiftBoxCellKind.Unreceived);
        _noUnreceivedItemText.Node.Active = _tab == GiftBoxTab.Unreceived && waiting == 0;
        _noReceivedItemText.Node.Active = _tab == GiftBoxTab.Received && gifts.All(gift => gift.Kind != GiftBoxCellKind.Received);
        _controller.SetUp(gifts, _keepsScroll);
        // Must come before OfferAll, which looks through _gifts.
        _gifts = gifts;
        OfferAll();
    }

    void OfferAll() => _yesButton.SetInteractable(_gifts.Any(IsReceivedWithAll));

    /// <summary>
    /// The button for collecting everything needs at least one gift that passes this test. A gift
    /// without an item never does, and the stamina toggle can change the answer, which is why the
    /// toggle calls OfferAll.
    /// </summary>
    bool IsReceivedWithAll(GiftBoxCellData gift) =>
        gift is { CanCollect: true, Item: { } item } && GiftBoxStore.IsReceivedWithAll(item.ItemType, _receiveStaminaToggle.On);

    void OnCellSelect(GiftBoxCellData gift)
    {
        switch (gift.Kind)
        {
            case GiftBoxCellKind.MovieAd:
                PlaySe(SoundCatalogue.Se.Collect);
                AppServices.PopupProvider.Provide<GiftBoxCmPopup>().Setup();
                break;
            case GiftBoxCellKind.OfferWall:
                PlaySe(SoundCatalogue.Se.Collect);
                Node.Run(VisitOfferWallAsync);
                break;
            // A training boost starts when it is collected and ends with the day, so the player is asked first.
            case GiftBoxCellKind.Unreceived when gift.Item is { ItemType: ItemType.TrainingBoost }:
                PlaySe(SoundCatalogue.Se.Collect);
                EventBus.Instance.Publish(new RequestTrainingBoostConfirmAction(null, gift.Id));
                break;
            default:
                PlaySe(SoundCatalogue.Se.Get);
                // The position is kept so that the player can go on with the next gift in a long
                // list.
                Collect(() => RewardReceiveActions.ReceiveGiftAsync(gift.Id, Node.Life), keepsScroll: true);
                break;
        }
    }

    async Task VisitOfferWallAsync()
    {
        await OfferWallWebView.VisitAsync(Node.Life);
        // The user information is fetched only after the visit has ended, so that it can reflect
        // what was earned there.
        await OfferWallRewardActions.ReceiveAsync(await GameApi.Instance.FetchUserInformation(Node.Life), Node.Life);
        EventBus.Instance.Publish(new GiftBoxTabAction(_tab));
    }

    /// <summary>Reloads the list even after a failure, as some gifts may have been collected.</summary>
    void Collect(Func<Task> receive, bool keepsScroll) => Node.Run(async () =>
    {
        _keepsScroll = keepsScroll;
        try
        {
            // The request starts inside the try block, since receive is a function and not a
            // running task, so a failure at its very start is reported too.
            await DelayedLoadingScreen.CoverAsync(receive());
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Log.Exception(failure);
            ErrorPopupUtility.ShowClosePopup(ErrorPopupTexts.DefaultErrorTitle, LocalizedText.Get("gift-box-popup-not-collected"));
        }
        finally
        {
            // Reads _tab now and not when the collection began, so the tab that is selected at the
            // end is the one that reloads. This also runs after a cancellation, which shows no
            // error.
            EventBus.Instance.Publish(new GiftBoxTabAction(_tab));
        }
    });

    static void ShowReceivedItems(IReadOnlyList<RewardItemDto> items)
    {
        var popup = AppServices.PopupProvider.Provide<ReceivedItemPopup>();
        // Contents of a parts box among the gifts appear only once this popup is closed, so the
        // two don't overlap.
        popup.OnClose.Subscribe(_ => PartsBoxRewardListPopup.OpenLatest()).AddTo(popup);
        popup.Setup(items, LocalizedText.Get("gift-box-popup-description"));
        PlaySe(SoundCatalogue.Se.Getall);
    }
}
