/*
 * Spreads the current offers over a fixed set of icons, in one view for the usual map and one for
 * a marathon event. Both redraw everything whenever a store reports a change, passing null to
 * icons that have no offer. The first view also folds: the arrow only publishes an action, and the
 * new state comes back through MapStore.ShopAppealExpanded.
 */
using Ostra.Stores;

namespace Ostra.OutGame.Offers;

/// <summary>
/// The icons of current offers beside the map, and the gem jar below them. During a
/// festival with several events there are more of them, and the player can fold them up.
/// </summary>
public sealed class ShopAppealIconListView : SimpleViewBase
{
    const int FewOffers = 3, UnfoldedColumns = 2;

    List<ShopAppealIconButtonView> _shopIcons = [];
    Grid _gridLayoutGroup = null!;
    Node _bankArea = null!, _arrowShow = null!, _arrowHide = null!, _arrowNoti = null!;
    CommonButton _arrowButton = null!;
    bool _useExpandLayout;

    static IReadOnlyList<ShopAppealModel> Offers => ShopPackStore.Instance.AllAppeals;

    public override void Setup()
    {
        // The layout is chosen once per Setup, before the subscriptions, because Show reads it.
        _useExpandLayout = IsFestivalWithEvents();
        _arrowButton.WhenTapped(() => EventBus.Instance.Publish(new ToggleShopAppealAction()));
        ShopPackStore.Instance.AppealsRefreshed.Subscribe(_ => Show()).AddTo(this);
        BankStore.Instance.BankChanged.Subscribe(_ => Show()).AddTo(this);
        MapStore.Instance.ShopAppealExpanded.Subscribe(_ => Show()).AddTo(this);
    }

    /// <summary>
    /// Folding needs an open festival gacha, a current special page and at least two events that
    /// are open and not locked.
    /// </summary>
    static bool IsFestivalWithEvents()
    {
        if (FesGachaMasterAPI.GetOpenFesGachaEntity() is null || SpecialPageStore.Instance.CurrentPage is null) return false;
        return EventBanners.Get().Count(home => home is { State: EventPhase.Open, IsLocked: false }) > 1;
    }

    /// <summary>
    /// Without the folding layout the list counts as expanded, with up to 3 offers in one column.
    /// With it and 6 icons, unfolded shows up to 6 offers in two columns, and folded shows only the
    /// first.
    /// </summary>
    void Show()
    {
        var isExpanded = !_useExpandLayout || MapStore.Instance.ShopAppealExpanded.CurrentValue;
        var mostOffers = _useExpandLayout ? _shopIcons.Count : FewOffers;
        var room = isExpanded ? mostOffers : 1;
        foreach (var (i, icon) in _shopIcons.Index()) icon.SetUp(i < room ? Offers.ElementAtOrDefault(i) : null);
        // A jar under maintenance is treated like no jar: it is hidden and counts neither for the
        // arrow nor for its badge.
        var bank = BankStore.Instance.View is { IsMaintenance: false } open ? open : null;
        _bankArea.Active = isExpanded && bank is not null;
        _gridLayoutGroup.Columns = _useExpandLayout && isExpanded ? UnfoldedColumns : 1;

        // These are the offers that folding hides: all but the first, up to the number of icons.
        // Offers beyond that have no icon even when unfolded, so they mustn't cause an arrow or a
        // badge.
        var folded = Offers.Take(_shopIcons.Count).Skip(1).ToList();
        _arrowButton.Node.Active = _useExpandLayout && (folded.Count > 0 || bank is not null);
        _arrowShow.Active = !isExpanded;
        _arrowHide.Active = isExpanded;
        var hasNews = bank is { IsPurchasable: true } || folded.Exists(offer => !offer.IsCheckedByButton);
        _arrowNoti.Active = !isExpanded && hasNews;
    }
}

/// <summary>The offers on the map of a marathon event, where only packs are shown.</summary>
public sealed class MarathonEventShopAppealIconListView : SimpleViewBase
{
    List<ShopAppealIconButtonView> _iconButtons = [];

    public override void Setup()
    {
        Show();
        ShopPackStore.Instance.AppealsRefreshed.Subscribe(_ => Show()).AddTo(this);
    }

    void Show()
    {
        // A revival of the event shows no packs, so every icon below gets null and hides.
        var packs = MarathonEventModel.Instance.IsRevival ? []
            : ShopPackStore.Instance.AllAppeals.Where(offer => offer.Kind != ShopAppealKind.ShopCurrency).ToList();
        foreach (var (i, icon) in _iconButtons.Index()) icon.SetUp(packs.ElementAtOrDefault(i));
    }
}
