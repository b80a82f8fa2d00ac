using Shared.Utility;

namespace Ostra.Stores;

public enum SupportCardSortKey { Acquisition = 0, Rarity = 1, Level = 2, Power = 3 }

/// <summary>How the player sorts and filters keepsakes. An empty filter excludes nothing.</summary>
/// <param name="AvailableTags">All tags that can be selected.</param>
public sealed record SupportCardSortConditional(
    SortOrder Order, SupportCardSortKey SortKey, IReadOnlyList<SupportCardRarity> RarityFilter, IReadOnlyList<string> AvailableTags,
    IReadOnlyList<string> TagFilter);

public sealed record RefreshSupportCardListAction;
public sealed record SaveSupportCardConditionalAction(SupportCardSortConditional Conditional);
public sealed record SetSupportCardSortOrderAction(bool Ascending);

/// <summary>The player's keepsakes, and the saved order and filters of their list. The list itself does the sorting.</summary>
public sealed class SupportCardListStore : LazySingleton<SupportCardListStore>, IRefreshedStore
{
    readonly ReactiveProperty<SupportCardSortConditional?> _conditional = new();

    public Signal<IReadOnlyList<CharacterInventoryItemDto>> CardList { get; } = new();

    /// <summary>The saved order and filters of the list. They are read when first needed.</summary>
    public ReadOnlyReactiveProperty<SupportCardSortConditional?> Conditional
    {
        get
        {
            if (_conditional.Value is null) ReadConditional(ListOwned());
            return _conditional;
        }
    }

    public int SelectedCardId { get; private set; }

    void IRefreshedStore.Initialize() => Initialize(0);

    public void Initialize(int selectedCardId)
    {
        SelectedCardId = selectedCardId;
        _conditional.Value = null;
    }

    public void RegisterActions(EventBus bus)
    {
        bus.Register<RefreshSupportCardListAction>(OnRefresh);
        bus.Register<SaveSupportCardConditionalAction>(OnSave);
        bus.Register<SetSupportCardSortOrderAction>(OnSetOrder);
    }

    static List<CharacterInventoryItemDto> ListOwned() =>
        [.. SupportCardAPI.GetAll().Select(SupportCardLists.Describe).OfType<CharacterInventoryItemDto>()];

    void OnRefresh(RefreshSupportCardListAction action)
    {
        var owned = ListOwned();
        ReadConditional(owned);
        CardList.Publish(owned);
    }

    void ReadConditional(IEnumerable<CharacterInventoryItemDto> owned)
    {
        var row = ConditionalAPI.GetSupportCardConditional();
        string[] tags = [.. owned.Select(card => card.Tags?.CardCategory).OfType<string>().Distinct()];
        _conditional.Value = new((SortOrder)(row?.OrderType ?? 0), (SupportCardSortKey)(row?.SortType ?? 0),
            StoredFilters.Members<SupportCardRarity>(row?.RarityFilterOn ?? ""), tags, StoredFilters.Texts(row?.EffectTagFilterOn, tags));
    }

    void OnSave(SaveSupportCardConditionalAction action)
    {
        var chosen = action.Conditional;
        ConditionalAPI.SetSupportCardConditional((int)chosen.Order, (int)chosen.SortKey, StoredFilters.Join(chosen.RarityFilter),
            StoredFilters.Join(chosen.TagFilter));
        _conditional.Value = chosen;
    }

    void OnSetOrder(SetSupportCardSortOrderAction action)
    {
        var order = action.Ascending ? SortOrder.Ascending : SortOrder.DeAscending;
        ConditionalAPI.SetSupportCardOrder((int)order);
        if (_conditional.Value is { } conditional) _conditional.Value = conditional with { Order = order };
    }
}
