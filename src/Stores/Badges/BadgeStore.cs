using Shared.Utility;

namespace Ostra.Stores;

public sealed record SetBadgeAction(NotificationType Type, bool Value);
/// <summary>Something has changed that a badge depends on.</summary>
public sealed record RefreshBadgeAction(NotificationType Type) : IAsyncAction;

/// <summary>The marks on tabs and buttons that tell of something new. Each scene looks anew when it opens.</summary>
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

    /// <summary>Those of the hideout, as far as they are known.</summary>
    public ReadOnlyReactiveProperty<IReadOnlyDictionary<NotificationType, bool>> Badges => _badges;

    public void RegisterActions(EventBus bus)
    {
        bus.Register<SetBadgeAction>(OnSet);
        bus.RegisterAsync<RefreshBadgeAction>(OnRefreshAsync);
    }

    /// <summary>The player has got something, wherever that was.</summary>
    public void RefreshBelongings()
    {
        _hasNewChara.Value = CharacterAPI.HasNew();
        _canTradeItem.Value = TradeMasterAPI.CanTradeAny();
    }

    /// <param name="excludedTypes">Stay as they were.</param>
    public async Task RefreshAsync(CancellationToken cancellation, bool fetchFriendRequests,
        params IReadOnlyCollection<NotificationType> excludedTypes)
    {
        RefreshBelongings();
        ShopPackAPI.InitializeNewPacks(ShopPackMasterAPI.GetValidPacksWithoutGachaCharaCondition()
            .Select(pack => new CountryShopPack(pack, CountryUtility.CountryOf(pack.SaleConditionParameter))));
        ShopItemAPI.InitializeNewItems(ShopItemMasterAPI.GetValidItems()
            .Select(item => new CountryShopItem(item, CountryUtility.CountryOf(item.SaleConditionParameter))));
        _hasNewShopItem.Value = ShopItemMasterAPI.HasNewItemOnSale(ShopCells.IsLeft) || ShopPackMasterAPI.HasNewPackOnSale();
        _hasNewGacha.Value = GachaAPI.HasNewGacha();

        var answers = await _registry.EvaluateAllAsync(cancellation, excludedTypes);
        Publish(answers);
        if (!fetchFriendRequests) return;
        // The answers may come when the scene that waits for them has gone.
        cancellation.ThrowIfCancellationRequested();
        await FriendStore.Instance.RefreshRequestsAsync();
        cancellation.ThrowIfCancellationRequested();
    }

    /// <summary>A courier has a present, or others' likes have earned one.</summary>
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
            Log.Warning($"likes not known: {unknown.Message}");
            return false;
        }
    }

    void OnSet(SetBadgeAction action) => (action.Type switch
    {
        NotificationType.HasNewHideOutRewards => _hasNewHideOutRewards,
        NotificationType.HasNewChara => _hasNewChara,
        NotificationType.HasNewShopItem => _hasNewShopItem,
        NotificationType.HasNewGacha => _hasNewGacha,
        NotificationType.CanTradeItem => _canTradeItem,
        _ => throw new ArgumentOutOfRangeException(nameof(action), action.Type, "not set from outside"),
    }).Value = action.Value;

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
