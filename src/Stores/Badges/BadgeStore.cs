using Shared.Utility;

namespace Ostra.Stores;

public sealed record SetBadgeAction(NotificationType Type, bool Value);
/// <summary>Something has changed that a badge depends on.</summary>
public sealed record RefreshBadgeAction(NotificationType Type) : IAsyncAction;

/// <summary>The badges on tabs and buttons that point out something new. The map and other main screens refresh them when they open.</summary>
public sealed class BadgeStore : LazySingleton<BadgeStore>, IStore
{
    readonly ReactiveProperty<bool> _hasNewChara = new(), _hasNewGacha = new(), _hasNewHideOutRewards = new(), _hasNewShopItem = new(),
        _canTradeItem = new();
    readonly ReactiveProperty<IReadOnlyDictionary<NotificationType, bool>> _badges = new(new Dictionary<NotificationType, bool>());
    readonly NotificationRegistry _registry = new();

    public BadgeStore()
    {
        _registry.RegisterCheck(NotificationType.HasUnrecognizedHideoutResource, () => HideoutAPI.GetNewItems().Length > 0);
        _registry.RegisterAsyncCheck(NotificationType.HasNewHideOutRewards, CheckHideOutRewardsAsync);
    }

    public ReadOnlyReactiveProperty<bool> HasNewChara => _hasNewChara;
    public ReadOnlyReactiveProperty<bool> HasNewGacha => _hasNewGacha;
    public ReadOnlyReactiveProperty<bool> HasNewHideOutRewards => _hasNewHideOutRewards;
    public ReadOnlyReactiveProperty<bool> HasNewShopItem => _hasNewShopItem;
    public ReadOnlyReactiveProperty<bool> CanTradeItem => _canTradeItem;

    /// <summary>The badges of the hideout. A type is missing until it has been checked.</summary>
    public ReadOnlyReactiveProperty<IReadOnlyDictionary<NotificationType, bool>> Badges => _badges;

    public void RegisterActions(EventBus bus)
    {
        bus.Register<SetBadgeAction>(OnSet);
        bus.RegisterAsync<RefreshBadgeAction>(OnRefreshAsync);
    }

    /// <summary>Refreshes the badges that depend on what the player owns. Called whenever the player gets something.</summary>
    public void RefreshBelongings()
    {
        _hasNewChara.Value = CharacterAPI.HasNew();
        _canTradeItem.Value = TradeMasterAPI.CanTradeAny();
    }

    /// <param name="excludedTypes">Badges that keep their value.</param>
    public async Task RefreshAsync(CancellationToken cancellation, bool fetchFriendRequests,
        params IReadOnlyCollection<NotificationType> excludedTypes)
    {
        RefreshBelongings();
        ShopPackAPI.InitializeNewPacks(ShopPackMasterAPI.GetValidPacksWithoutGachaCharaCondition()
            .Select(pack => new CountryShopPack(pack, CountryUtility.CountryOf(pack.SaleConditionParameter))));
        ShopItemAPI.InitializeNewItems(ShopItemMasterAPI.GetValidItems()
            .Select(item => new CountryShopItem(item, CountryUtility.CountryOf(item.SaleConditionParameter))));
        _hasNewShopItem.Value = ShopItemMasterAPI.HasNewItemOnSale(ShopCells.IsInStock) || ShopPackMasterAPI.HasNewPackOnSale();
        _hasNewGacha.Value = GachaAPI.HasNewGacha();

        var answers = await _registry.EvaluateAllAsync(cancellation, excludedTypes);
        Publish(answers);
        if (!fetchFriendRequests) return;
        // The answers may come when the scene that waits for them has gone.
        cancellation.ThrowIfCancellationRequested();
        await FriendStore.Instance.RefreshRequestsAsync();
        cancellation.ThrowIfCancellationRequested();
    }

    /// <summary>Whether a courier has a present, or the likes of other players have earned one.</summary>
    public static async Task<bool> CheckHideOutRewardsAsync(CancellationToken cancellation) =>
        CharacterPresentRules.CanPublish() || await HasLikeRewardAsync(cancellation);

    static async Task<bool> HasLikeRewardAsync(CancellationToken cancellation)
    {
        try
        {
            return await LikeRewardChecker.HasReceivableGift(cancellation);
        }
        catch (Exception unknown)
        {
            Log.Warning($"likes not loaded: {unknown.Message}");
            return false;
        }
    }

    void OnSet(SetBadgeAction action)
    {
        var badge = action.Type switch
        {
            NotificationType.HasNewHideOutRewards => _hasNewHideOutRewards,
            NotificationType.HasNewChara => _hasNewChara,
            NotificationType.HasNewShopItem => _hasNewShopItem,
            NotificationType.HasNewGacha => _hasNewGacha,
            NotificationType.CanTradeItem => _canTradeItem,
            _ => throw new ArgumentOutOfRangeException(nameof(action), action.Type, "this badge can't be set by an action"),
        };
        badge.Value = action.Value;
    }

    async Task OnRefreshAsync(RefreshBadgeAction action, CancellationToken cancellation)
    {
        if (action.Type == NotificationType.CanTradeItem) _canTradeItem.Value = TradeMasterAPI.CanTradeAny();
        else Publish(new Dictionary<NotificationType, bool> { [action.Type] = await _registry.EvaluateAsync(action.Type, cancellation) });
    }

    void Publish(IReadOnlyDictionary<NotificationType, bool> answers)
    {
        var badges = new Dictionary<NotificationType, bool>(_badges.Value);
        foreach (var (type, answer) in answers) badges[type] = answer;
        _badges.Value = badges;
    }
}
