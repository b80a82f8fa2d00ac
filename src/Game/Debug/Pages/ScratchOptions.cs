using System.Globalization;
using Ostra.Stores;

namespace Ostra.Debugging;

/// <summary>The scratch cards: as many as one wants, with the prizes one wants.</summary>
public sealed class ScratchOptions : OstraDebugOptions
{
    public override IReadOnlyList<string> EnableSceneNames => [SceneNames.OutGameScratchLotteryTop, SceneNames.OutGameMap];

    /// <summary>All cards bring the grade below.</summary>
    public bool IsUseLotteryControl { get; set { field = value; Control(); } }
    public PrizeGrade LotteryControlPrizeGrade { get; set { field = value; Control(); } }

    void Control() => ScratchLottery.Control = IsUseLotteryControl ? LotteryControlPrizeGrade : null;

    public Task AddScratchItem100() =>
        ChangeAsync(item => ItemAcquisitionActions.NotifyAcquired(item with { Amount = 100 }, new RewardRouteKey(RewardRoute.Debug)));

    public Task RemoveScratchItem() => ChangeAsync(item =>
    {
        if (item.Amount > 0) ItemAcquisitionActions.NotifySpent([item]);
    });

    /// <param name="change">Gets what the player has of the cards that are on now.</param>
    static async Task ChangeAsync(Action<ItemAmount> change)
    {
        if (ScratchMasterAPI.GetCurrentEvent() is not { } scratch) return;
        var (type, option) = ((ItemType)scratch.CostItemType, scratch.CostItemId.ToString(CultureInfo.InvariantCulture));
        change(new(type, InventoryStore.GetCount(type, option), option));
        // Its screen counts them when it opens.
        if (Scenes.IsLoaded(SceneNames.OutGameScratchLotteryTop)) await EventBus.Instance.PublishAsync(new OpenScratchTopAction());
    }
}
