using System.Globalization;
using Shared.Utility;

namespace Ostra.Stores;

/// <summary>Keeps all items that are simply counted, and passes other granted items on to the feature that keeps them.</summary>
public sealed partial class InventoryStore : Singleton<InventoryStore>, IRefreshedStore
{
    readonly ReactiveProperty<IReadOnlyList<ItemAmount>> _shortage = new([]);

    /// <summary>The items that were received last, the newest at the end.</summary>
    public ObservableList<AcquisitionHistoryEntry> AcquisitionHistory { get; } = new();

    /// <summary>How much is missing of the items in the last CheckItemShortageAction. Empty if there is enough.</summary>
    public ReadOnlyReactiveProperty<IReadOnlyList<ItemAmount>> Shortage => _shortage;

    public void Initialize()
    {
        AcquisitionHistory.Clear();
        AcquisitionHistory.AddRange(AcquireItemLogAPI.GetLogs());
    }

    public void RegisterActions(EventBus bus)
    {
        // No screen publishes these actions at present.
        bus.Register<AddInventoryItemsAction>(action => Add(action.Items, action.SendLog));
        bus.Register<SpendInventoryItemsAction>(action => Spend(action.Items));
        bus.Register<CheckItemShortageAction>(action => _shortage.Value = Missing(action.Items));
    }

    /// <summary>Reads the stored row each time, so that the count is never outdated.</summary>
    public static int GetCount(ItemType type, string optionId = "") => Find(KeyOf(type, optionId))?.Amount ?? 0;

    static PlayerItemInventoryRecord? Find(ItemKey key)
    {
        var text = key.ToString();
        return ItemInventoryAPI.GetAll().FirstOrDefault(row => row.ItemKey == text && (row.OptionalId == "" || row.OptionalId == key.OptionId));
    }

    static ItemKey KeyOf(ItemType type, string optionId) => new(type, ItemKind.Of(type).Storage == ItemStorage.CountedPerOption ? Option(optionId) : "");
    static string Option(string optionId) => optionId == AppConstants.UnsetText ? "" : optionId;

    /// <summary>Gives all rewards to the player in one transaction. If it fails, they receive none. The caller has to grant currencies itself.</summary>
    /// <returns>What the player has received now. Anything without room waits in the gift box, and isn't included.</returns>
    public IReadOnlyList<RewardEntry> Add(IReadOnlyList<RewardEntry> rewards, bool sendLog)
    {
        if (rewards.Count == 0) return [];
        List<AcquisitionHistoryEntry> history = [];
        RecordStore.Instance.InTransaction(() =>
        {
            List<RewardEntry> late = [];
            rewards = [.. rewards.Select(reward => Route(reward, late)).Where(reward => reward.Item.Amount > 0)];
            PutIntoGiftBox(late);
            history = [.. rewards.Select(reward => new AcquisitionHistoryEntry(reward.Item with { OptionId = Option(reward.Item.OptionId) },
                reward.RouteKey, TimeUtility.Now))];
            AcquireItemLogAPI.AddLogs(history);
        });
        AcquisitionHistory.AddRange(history);
        foreach (var (item, route) in rewards.Select(reward => (reward.Item, reward.RouteKey)))
            if (TradeStore.IsTradeTicket(item.Type)) Analytics.GetTradeTicket(route.Type, item.OptionId, item.Amount);
        if (sendLog)
            ActionLog.Send(ActionLogType.AcquireItem,
                [.. rewards.Where(reward => ItemKind.Of(reward.Item.Type).Storage != ItemStorage.InWallet && reward.Item.Type != ItemType.Parts)
                    .Select(reward => reward.LogLine)]);
        return rewards;
    }

    static void Change(ItemAmount item, int difference)
    {
        var key = KeyOf(item.Type, item.OptionId);
        ItemInventoryAPI.SetItem(key.ToString(), new(key.Type, checked((Find(key)?.Amount ?? 0) + difference), key.OptionId));
    }

    static List<ItemAmount> Missing(IEnumerable<ItemAmount> items) =>
    [
        .. from item in items
           where ItemKind.Of(item.Type).IsCounted
           group item.Amount by KeyOf(item.Type, item.OptionId) into needed
           let missing = needed.Sum() - GetCount(needed.Key.Type, needed.Key.OptionId)
           where missing > 0
           select new ItemAmount(needed.Key.Type, missing, needed.Key.OptionId),
    ];

    /// <summary>Takes counted items from the player. Currencies are skipped, as the wallet takes those itself.</summary>
    /// <exception cref="InvalidOperationException">The player doesn't have enough. Nothing was taken.</exception>
    /// <exception cref="NotSupportedException">One of the items can't be used for payment.</exception>
    public static void Spend(IReadOnlyList<ItemAmount> items)
    {
        if (items.FirstOrDefault(item => ItemKind.Of(item.Type).Storage == ItemStorage.ByStore) is { } other)
            throw new NotSupportedException($"not accepted as payment: {other}");
        if (Missing(items) is [var missing, ..]) throw new InvalidOperationException($"{missing} is missing");
        List<ItemAmount> spent = [.. items.Where(item => ItemKind.Of(item.Type).IsCounted && item.Amount > 0)];
        RecordStore.Instance.InTransaction(() => spent.ForEach(item => Change(item, -item.Amount)));
        ActionLog.Send(ActionLogType.SpendItem, [.. spent.Select(item =>
            string.Create(CultureInfo.InvariantCulture, $"{item.Type},{(item.OptionId == "" ? AppConstants.UnsetText : item.OptionId)},{item.Amount}"))]);
    }
}
