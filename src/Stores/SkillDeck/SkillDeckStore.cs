using Shared.Utility;

namespace Ostra.Stores;

/// <summary>
/// The player's motorcycle and all parts for it. Each change is saved in one transaction, together with its price and the progress of missions.
/// </summary>
public sealed partial class SkillDeckStore : LazySingleton<SkillDeckStore>, IStore
{
    internal const int OnlyDeckId = 1;

    readonly ReactiveProperty<IReadOnlyList<SkillDeckPart>> _ownedParts = new([]), _brokenParts = new([]);

    public SkillDeckReleaseConditionsDto ReleaseConditions { get; private set; } = new(OnlyDeckId, null, 0, 0, false, false);
    public bool IsReleased => ReleaseConditions is { IsRelease: true, IsSufficient: true };

    /// <summary>The player's parts by type, each type in the order in which they were received.</summary>
    public ReadOnlyReactiveProperty<IReadOnlyList<SkillDeckPart>> OwnedParts => _ownedParts;
    public bool HasParts => _ownedParts.Value.Count > 0;
    public SkillDeck Deck { get; private set; } = SkillDeckLoader.BuildDeck([]);
    public SkillDeckPartsConditional PartsConditional { get; private set; } = new(SkillDeckPartsOrderType.Ascending,
        SkillDeckPartsSortType.Newest, new HashSet<SkillDeckPartsRarity>(), new HashSet<SkillDeckPartsType>(), false);

    /// <summary>The parts that were broken up last.</summary>
    public ReadOnlyReactiveProperty<IReadOnlyList<SkillDeckPart>> BrokenParts => _brokenParts;

    public void Initialize()
    {
        ReleaseConditions = BuildReleaseConditions();
        _brokenParts.Value = [];
        if (IsReleased) SkillDeckAPI.InitializeDeck(OnlyDeckId);
        Reload();
        if (ConditionalAPI.GetSkillDeckPartsConditional() is { } row) PartsConditional = SkillDeckConverter.ToConditional(row);
    }

    public void RegisterActions(EventBus bus)
    {
        bus.Register<SkillDeckSavePartsConditionalAction>(OnSaveConditional);
        bus.Register<SkillDeckSavePartsOrderConditionalAction>(OnSaveOrder);
        bus.Register<SkillDeckRecommendAction>(_ => Recommend());
        bus.Register<SkillDeckSetSkillDeckAction>(action => Equip(Find(action.SkillDeckPartId, action.PartsType)));
        bus.Register<SkillDeckRemoveSkillDeckAction>(action => ChangeDeck(new() { [action.PartsType] = null }));
        bus.Register<SkillDeckSetFavoriteAction>(action => SetFavorite(Find(action.SkillDeckPartId, action.PartsType), true));
        bus.Register<SkillDeckRemoveFavoriteAction>(action => SetFavorite(Find(action.SkillDeckPartId, action.PartsType), false));
        bus.Register<SkillDeckUpgradePartAction>(action => Upgrade(Find(action.SkillDeckPartId, action.PartsType)));
        bus.Register<SkillDeckUpdateNotificationAction>(_ => ClearNewMarks());
        bus.Register<SkillDeckGotoPrevSceneAction>(_ => SceneNavigator.GoBack());
        // No screen publishes these actions at present.
        bus.Register<SkillDeckBreakPartAction>(action => Break(BreakableOf(action.SkillDeckPartId, action.PartsType)));
        bus.Register<SkillDeckBulkBreakPartsAction>(_ => Break(BulkBreakable()));
    }

    /// <summary>Explains the workshop on the first visit, and gives the bolts for the first draws.</summary>
    /// <returns>Whether this was the first visit.</returns>
    public static bool StartTutorialIfNew()
    {
        if (TutorialAPI.IsCompleted(TutorialType.SkillDeckTutorial)) return false;
        RecordStore.Instance.InTransaction(() =>
        {
            ItemAcquisitionActions.NotifyAcquired(new ItemAmount(ItemType.Bolt,
                CommonConstants.GetInt("skill_deck_tutorial_bolt_reward_amount")), new RewardRouteKey(RewardRoute.SkillDeckTutorial));
            TutorialStore.Instance.ShowTutorialIfNew(TutorialType.SkillDeckTutorial);
        });
        return true;
    }

    /// <summary>Returns the parts, filtered and sorted as the player has chosen.</summary>
    public List<SkillDeckPart> SortedParts()
    {
        var wanted = PartsConditional;
        var parts = _ownedParts.Value.Where(IsShown).OrderBy(SortValue).ThenBy(part => TimeUtility.ParseToSeconds(part.CreatedAt)).ToList();
        if (wanted.IsOrder(SkillDeckPartsOrderType.Descending)) parts.Reverse();
        return parts;

        bool IsShown(SkillDeckPart part)
        {
            if (wanted.FavoriteFilterOn && !part.IsFavorite) return false;
            return Has(wanted.RarityFilterOn, part.Rarity) && Has(wanted.PartsTypeFilterOn, part.PartsType);
        }
        static bool Has<T>(IReadOnlySet<T> filter, T value) => filter.Count == 0 || filter.Contains(value);
        int SortValue(SkillDeckPart part) => wanted.SortType switch
        {
            SkillDeckPartsSortType.Rarity => (int)part.Rarity,
            SkillDeckPartsSortType.Level => part.Level,
            SkillDeckPartsSortType.Power => part.Power,
            _ => 0,
        };
    }

    static SkillDeckReleaseConditionsDto BuildReleaseConditions()
    {
        if (SkillDeckPartMasterAPI.GetSkillDeck(OnlyDeckId) is not { } row) return new(OnlyDeckId, null, 0, 0, false, false);
        var rank = DeckRankAPI.GetCurrentRank();
        return new(row.SkillDeckId, row.ReleasedAt, row.NeedDeckRank, rank, SkillDeckPartMasterAPI.IsDue(row), rank >= row.NeedDeckRank);
    }

    void Reload()
    {
        var parts = IsReleased ? SkillDeckLoader.LoadParts() : [];
        Deck = SkillDeckLoader.BuildDeck(parts);
        _ownedParts.Value = parts;
    }

    SkillDeckPart? Find(int id, SkillDeckPartsType type) => _ownedParts.Value.FirstOrDefault(part => part.Matches(id, type));

    void OnSaveConditional(SkillDeckSavePartsConditionalAction action)
    {
        var wanted = PartsConditional = action.Conditional;
        ConditionalAPI.SetSkillDeckPartsConditional((int)wanted.OrderType, (int)wanted.SortType,
            SkillDeckConverter.RarityFilterText(wanted.RarityFilterOn),
            SkillDeckConverter.PartsTypeFilterText(wanted.PartsTypeFilterOn), wanted.FavoriteFilterOn);
    }

    void OnSaveOrder(SkillDeckSavePartsOrderConditionalAction action)
    {
        PartsConditional = PartsConditional with { OrderType = action.OrderType };
        ConditionalAPI.SetSkillDeckPartsOrder((int)action.OrderType);
    }

    // The bike

    /// <summary>Changes the parts on the bike. They are saved first, so that the bike never shows what couldn't be saved.</summary>
    void ChangeDeck(Dictionary<SkillDeckPartsType, SkillDeckPart?> parts)
    {
        SkillDeckAPI.SaveDeck(SkillDeckConverter.ToDeckRows(Deck with { Parts = parts }));
        foreach (var (type, part) in parts)
            if (part is null) Deck.Unequip(type);
            else Deck.Equip(part);
    }

    void Equip(SkillDeckPart? part) => ChangeDeck(part is null ? [] : new() { [part.PartsType] = part });

    /// <summary>Puts the strongest part of each type on the bike; of equal ones, the oldest. Slots for which the player has no part don't change.</summary>
    void Recommend() => ChangeDeck(_ownedParts.Value.GroupBy(part => part.PartsType)
        .ToDictionary(parts => parts.Key, parts => parts.MaxBy(part => part.Power)));

    static void SetFavorite(SkillDeckPart? part, bool isFavorite)
    {
        if (part is null) return;
        SkillDeckPartAPI.SetFavorite(SkillDeckConverter.ToRow(part), isFavorite);
        if (isFavorite) part.SetFavorite();
        else part.ClearFavorite();
    }

    void ClearNewMarks()
    {
        foreach (var part in _ownedParts.Value) part.MarkSeen();
        SkillDeckPartAPI.ClearNewFlags(SkillDeckPartsType.None);
    }
}
