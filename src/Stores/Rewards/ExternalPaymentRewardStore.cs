using Shared.Utility;

namespace Ostra.Stores;

/// <summary>Purchases from the web shop. The backend credits coins and tickets itself; everything else is given here.</summary>
public sealed class ExternalPaymentRewardStore : LazySingleton<ExternalPaymentRewardStore>, IStore
{
    static readonly ItemType[] HiddenKinds = [ItemType.GachaTicket, ItemType.Coin, ItemType.FreeCoin],
        PassKinds = [ItemType.GoldPass, ItemType.PlatinumPass];

    /// <summary>The payments whose goods were due when the account was last loaded.</summary>
    public IReadOnlyList<OapPurchaseDto> PendingRewards { get; private set; } = [];

    /// <summary>All items in these payments.</summary>
    public IReadOnlyList<GiftItemDto> RewardEntries { get; private set; } = [];

    /// <summary>The passes in these payments, with the date of the payment. They start at once.</summary>
    public IReadOnlyList<(GiftItemDto Pass, string PurchaseDate)> PassRewards { get; private set; } = [];

    /// <summary>The items that go to the gift box.</summary>
    public List<GiftItemDto> ItemRewards =>
        [.. RewardEntries.Where(entry => !HiddenKinds.Contains(entry.Item.Type) && !PassKinds.Contains(entry.Item.Type))];

    static List<PatternEntity> News => StoredItems.Read(Settings.GetText(SettingKeys.UnseenWebPurchases));

    /// <summary>Stores which purchases the player still has to be told about, because the game may be closed before that.</summary>
    public void AddNews() => Settings.Set(SettingKeys.UnseenWebPurchases, StoredItems.Write([.. News,
        .. RewardEntries.Select(entry => new PatternEntity { ItemType = (int)entry.Item.Type, ItemId = entry.Item.Id, ItemVal = entry.Item.Amount })]));

    /// <summary>Returns the purchases that the player still has to be told about, and deletes them from the settings.</summary>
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
        // In the meantime, another call may have given some of them.
        var known = ExternalPaymentRewardAPI.GetAllTransactionIds();
        var begun = new HashSet<int>();
        PendingRewards = offered.FindAll(payment => !known.Contains(payment.TransactionId) && IsListed(payment) && CanBeginPasses(payment));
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

        // Only one pass of a kind can run at a time. The backend keeps the payment for another one until the first has ended.
        bool CanBeginPasses(OapPurchaseDto payment)
        {
            foreach (var pass in Contents(payment).Where(row => PassKinds.Contains((ItemType)row.ItemType)))
                if (VipPassStore.IsRunning(pass.ItemId) || !begun.Add(pass.ItemId)) return false;
            return true;
        }
    }

    /// <summary>Whether the master data contains all products of a payment. If not, the payment waits until it does.</summary>
    static bool IsListed(OapPurchaseDto payment)
    {
        static bool IsUnknownPass(OapProductDetailEntity row) =>
            PassKinds.Contains((ItemType)row.ItemType) && GoldPassMasterAPI.FindGoldPass(row.ItemId) is null;

        var unlisted = payment.Products.Where(product =>
        {
            var contents = OapAPI.GetProductDetailEntities(product.OapProductId);
            return contents.Count == 0 || contents.Any(IsUnknownPass);
        }).ToList();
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

    static Task TellAsync(string[] pending, string[] offered, CancellationToken cancellation) => ExternalRewardReports.TellAsync(pending, offered,
        GameApi.Instance.ReceiveExternalPaymentReward, ExternalPaymentRewardAPI.MarkTracked, ExternalPaymentRewardAPI.MarkFailed,
        cancellation);
}
