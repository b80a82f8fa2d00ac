/*
 * Shows one shop category at a time, in either the pack list or the item list. Setup subscribes to
 * the store first and to the buttons last. A tapped tab is published as a
 * SwitchShopCategoryAction; contents arrive through PackList or ItemList, and ShowPacks or
 * ShowItems puts them on screen. The current category and the scroll flag are shared state:
 * SelectTab changes both, while Reload asks for the same category again and keeps the position.
 */
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Shop;

/// <summary>The shop with its five categories, one of which is shown. The store provides their contents and makes the purchases.</summary>
public sealed partial class ShopMainView : SimpleViewBase
{
    TabStrip _tabs = null!;
    /// <summary>The categories' badges, in the order of the tabs.</summary>
    List<Noti> _notis = [];
    Text _emptyItemText = null!;
    ShopPackController _shopPackController = null!;
    ShopItemController _shopItemController = null!;
    CommonButton _goToTradeButton = null!, _limitedExchangeButton = null!, _historyButton = null!, _closeButton = null!;
    Node _tradeButtonNoti = null!;
    ShopCategory _category = ShopCategory.Pack;

    /// <summary>
    /// The first flag is written when a category is requested and read when its list arrives. The
    /// second never goes back to false, which limits direct opening to once per view.
    /// </summary>
    bool _keepsScroll, _hasOpenedDirectly;

    static ShopPackStore Store => ShopPackStore.Instance;

    public override void Setup()
    {
        _tabs.Opened.Subscribe(tab =>
        {
            // The tab's index is cast to the category, so the tabs must stand in the order of the
            // enum's values.
            var next = (ShopCategory)tab;
            // SelectTab runs while the action is being built: it makes the new category current
            // and returns the one being left, so the action carries both.
            EventBus.Instance.Publish(new SwitchShopCategoryAction(SelectTab(next), next));
        }).AddTo(this);
        Store.CategoryShown.Subscribe(category =>
        {
            _tabs.Open((int)category);
            SelectTab(category);
        }).AddTo(this);
        // A badge's index is cast to its category in the same way, so a reordered list would put
        // counts on the wrong tabs.
        foreach (var (i, noti) in _notis.Index()) Store.NewCount((ShopCategory)i).Subscribe(count => ShowNew(noti, count)).AddTo(this);
        Store.PackList.Subscribe(shelf => ShowPacks(shelf.Packs, shelf.SelectId)).AddTo(this);
        Store.ItemList.Subscribe(shelf => ShowItems(shelf.Items, shelf.SelectId)).AddTo(this);
        ShopStore.Instance.CoinRowsChanged.Subscribe(_ => Reload()).AddTo(this);
        _shopItemController.OnSelectDefendChattering.Subscribe(cell =>
        {
            AudioMixerOperator.PlaySe(SoundCatalogue.Se.Collect);
            EventBus.Instance.Publish(new SelectShopItemAction(cell.Data));
        }).AddTo(this);
        BindPurchases();
        BindLinks();
    }

    /// <summary>Updates the badge of a category, and that of the shop in the footer, which is off when no category has anything new.</summary>
    static void ShowNew(Noti noti, int count)
    {
        noti.SetNoti(count);
        // Looks at all categories and not just at this count: if this one falls to 0 while another
        // still has 2, the footer badge stays on.
        EventBus.Instance.Publish(new SetBadgeAction(NotificationType.HasNewShopItem,
            Enum.GetValues<ShopCategory>().Any(category => Store.NewCount(category).CurrentValue > 0)));
    }

    void BindLinks()
    {
        // The trade button appears only if the constant is exactly 1; otherwise neither its badge
        // nor its tap is bound.
        _goToTradeButton.Node.Active = CommonConstants.GetInt("open_trade") == 1;
        if (_goToTradeButton.Node.Active)
        {
            BadgeStore.Instance.CanTradeItem.Subscribe(canTrade => _tradeButtonNoti.Active = canTrade).AddTo(this);
            _goToTradeButton.WhenTapped(() => SceneNavigator.ChangeScene(new TradeSceneContext(0)), SoundCatalogue.Se.Collect);
        }
        var exchangeOpens = CommonConstants.GetLong("open_limited_exchange");
        // The constant is a start time in seconds, and 0 or less keeps the button hidden. It is
        // compared only when Setup runs, so a start that passes while the shop is open does not
        // reveal the button.
        _limitedExchangeButton.Node.Active = exchangeOpens > 0 && exchangeOpens <= TimeUtility.NowSeconds;
        _limitedExchangeButton.WhenTapped(() => SceneNavigator.ChangeScene(new LimitedExchangeSceneContext()), SoundCatalogue.Se.Collect);
        _historyButton.WhenTapped(() => EventBus.Instance.Publish(new ShowShopPackHistoryAction()));
        _closeButton.WhenTapped(() => SceneNavigator.GoBack(), SoundCatalogue.Se.Close);
    }

    /// <returns>The previous category.</returns>
    ShopCategory SelectTab(ShopCategory category)
    {
        var before = _category;
        _category = category;
        // A newly chosen category starts at the top, even if a reload had asked to keep the
        // position.
        _keepsScroll = false;
        // The switch is evaluated before the plus, so only the end of the key depends on the
        // category. Categories without their own text share "default".
        _emptyItemText.Value = LocalizedText.Get("shop-main-view-empty-" + category switch
        {
            ShopCategory.Pack => "pack",
            ShopCategory.Set => "set",
            ShopCategory.Furniture => "furniture",
            _ => "default",
        });
        return before;
    }

    /// <summary>Marks the current category as seen. The others were marked when the player left them.</summary>
    public void MarkCategorySeen() => EventBus.Instance.Publish(new MarkShopCategorySeenAction(_category));

    /// <summary>Updates the current category, and keeps the scroll position.</summary>
    void Reload()
    {
        // Must be set before publishing, since the list that comes back reads it. SelectTab is
        // bypassed because it would clear the flag.
        _keepsScroll = true;
        EventBus.Instance.Publish(new SwitchShopCategoryAction(_category, _category));
    }

    void ShowPacks(IReadOnlyList<ShopPackCell> packs, int selectId)
    {
        ShowCategory(isPacks: true, packs.Count == 0);
        _shopPackController.SetUp(packs, selectId, _keepsScroll);
        // If the wanted pack is not in this list, nothing opens and the single chance is kept for
        // a later list.
        if (CanOpenDirectly && packs.FirstOrDefault(pack => pack.ShopPackId == selectId) is { } wanted)
        {
            // Set before publishing, so that a list that arrives in response cannot open the pack
            // again.
            _hasOpenedDirectly = true;
            EventBus.Instance.Publish(new SelectShopPackAction(wanted));
        }
    }

    void ShowItems(IReadOnlyList<ShopItemDto> items, int selectId)
    {
        ShowCategory(isPacks: false, items.Count == 0);
        _shopItemController.SetUp(items, selectId, _keepsScroll);
        // Follows the same rule as ShowPacks and shares its flag: once a pack has been opened
        // directly, no item will be, and the other way round.
        if (CanOpenDirectly && items.FirstOrDefault(item => item.ShopItemId == selectId) is { } wanted)
        {
            _hasOpenedDirectly = true;
            EventBus.Instance.Publish(new SelectShopItemAction(wanted));
        }
    }

    /// <summary>Whether to open the item for which the player has come to the shop. This happens only once.</summary>
    bool CanOpenDirectly => Store.SceneFlag && !_hasOpenedDirectly;

    void ShowCategory(bool isPacks, bool isEmpty)
    {
        _shopPackController.Node.Active = isPacks;
        _shopItemController.Node.Active = !isPacks;
        // The empty text is independent of which list is active, so it serves both packs and
        // items.
        _emptyItemText.Node.Active = isEmpty;
    }
}
