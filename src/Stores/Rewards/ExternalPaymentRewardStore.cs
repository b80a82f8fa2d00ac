using Shared.Utility;

namespace Ostra.Stores;

/// <summary>What was bought in the web shop. Coins and tickets reach the account there; everything else comes from here.</summary>
public sealed class ExternalPaymentRewardStore : LazySingleton<ExternalPaymentRewardStore>, IStore
{
    static readonly ItemType[] HiddenKinds = [ItemType.GachaTicket, ItemType.Coin, ItemType.FreeCoin],
        PassKinds = [ItemType.GoldPass, ItemType.PlatinumPass];

    /// <summary>Payments that were found last and whose goods weren't given yet.</summary>
    public IReadOnlyList<OapPurchaseDto> PendingRewards { get; private set; } = [];

    /// <summary>Everything in them.</summary>
    public IReadOnlyList<GiftItemDto> RewardEntries { get; private set; } = [];

    /// <summary>The passes among it, with the day on which they were paid. They begin at once.</summary>
    public IReadOnlyList<(GiftItemDto Pass, string PurchaseDate)> PassRewards { get; private set; } = [];

    /// <summary>What goes to the gift box.</summary>
    public List<GiftItemDto> ItemRewards =>
        [.. RewardEntries.Where(entry => !HiddenKinds.Contains(entry.Item.Type) && !PassKinds.Contains(entry.Item.Type))];

    static List<PatternEntity> News => PaymentAPI.ReadDrawn(Settings.GetText(SettingKeys.UnseenWebPurchases));

    /// <summary>The player has it now and doesn't know yet. The game may end before they are told.</summary>
    public void AddNews() => Settings.Set(SettingKeys.UnseenWebPurchases, PaymentAPI.Write([.. News,
        .. RewardEntries.Select(entry => new PatternEntity { ItemType = (int)entry.Item.Type, ItemId = entry.Item.Id, ItemVal = entry.Item.Amount })]));

    /// <summary>What to tell the player, once.</summary>
    public static IReadOnlyList<PatternEntity> TakeNews()
    {
        var news = News;
        Settings.Delete(SettingKeys.UnseenWebPurchases);
        return news;
    }

    public void RegisterActions(EventBus bus)
    {
        bus.RegisterAsync<LoadExternalPaymentRewardsAction>(OnLoadAsync);
        bus.RegisterAsync<ReceiveExternalPaymentRewardsAction>(OnReceiveAsync);
    }

    async Task OnLoadAsync(LoadExternalPaymentRewardsAction action, CancellationToken cancellation)
    {
        List<OapPurchaseDto> offered = [.. action.Account.ExternalPaymentRewards.DistinctBy(payment => payment.TransactionId)];
        await TellAsync(ExternalPaymentRewardAPI.GetPendingTransactionIds(), [.. offered.Select(payment => payment.TransactionId)],
            cancellation);
        // Somebody else may have looked meanwhile.
        var (known, begun) = (ExternalPaymentRewardAPI.GetAllTransactionIds(), new HashSet<int>());
        // One pass after the other: the backend keeps a payment until the pass before has ended.
        PendingRewards = [.. offered.Where(payment => !known.Contains(payment.TransactionId) && IsListed(payment)
            && Contents(payment).Where(row => PassKinds.Contains((ItemType)row.ItemType))
                .All(row => !VipPassStore.IsRunning(row.ItemId) && begun.Add(row.ItemId)))];
        List<GiftItemDto> entries = [];
        List<(GiftItemDto, string)> passes = [];
        foreach (var payment in PendingRewards)
            foreach (var row in Contents(payment))
            {
                var item = new ItemAmount((ItemType)row.ItemType, row.ItemVal, $"{row.ItemId}");
                var entry = new GiftItemDto(item,
                    new(RewardRoute.AppPayReward, $"{payment.TransactionId}.{row.OapProductId}.{row.OapProductDetailId}"),
                    OapAPI.GetProductEntity(row.OapProductId)?.Description ?? "");
                entries.Add(entry);
                if (PassKinds.Contains(item.Type)) passes.Add((entry, TimeUtility.FormatDate(payment.PurchasedAt)));
            }
        RewardEntries = entries;
        PassRewards = passes;
    }

    /// <summary>What was sold before this player's tables had it waits for them.</summary>
    static bool IsListed(OapPurchaseDto payment)
    {
        static bool IsUnknownPass(OapProductDetailEntity row) =>
            PassKinds.Contains((ItemType)row.ItemType) && GoldPassMasterAPI.FindGoldPass(row.ItemId) is null;

        var unlisted = payment.Products.Where(product => OapAPI.GetProductDetailEntities(product.OapProductId) is var contents
            && (contents.Count == 0 || contents.Any(IsUnknownPass))).ToList();
        foreach (var product in unlisted)
            ActionLog.Send(ActionLogType.ExternalPaymentNotRegisterMaster, $"{product.OapProductId},{payment.TransactionId}");
        return unlisted.Count == 0;
    }

    static IEnumerable<OapProductDetailEntity> Contents(OapPurchaseDto payment) =>
        payment.Products.SelectMany(product => OapAPI.GetProductDetailEntities(product.OapProductId));

    static Task OnReceiveAsync(ReceiveExternalPaymentRewardsAction action, CancellationToken cancellation)
    {
        string[] ids = [.. action.Rewards.Select(payment => payment.TransactionId)];
        ExternalPaymentRewardAPI.RegisterTransactions(ids);
        return TellAsync(ids, ids, cancellation);
    }

    static Task TellAsync(string[] pending, string[] offered, CancellationToken cancellation) => OutsideReports.TellAsync(pending, offered,
        GameApi.Instance.ReceiveExternalPaymentReward, ExternalPaymentRewardAPI.MarkTracked, ExternalPaymentRewardAPI.MarkFailed,
        cancellation);
}
