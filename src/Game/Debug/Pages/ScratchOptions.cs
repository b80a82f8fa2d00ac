using System.Globalization;
using Ostra.Stores;

namespace Ostra.Debugging;

/// <summary>Gives any number of scratch cards, and chooses their prizes.</summary>
public sealed class ScratchOptions : OstraDebugOptions
{
    public override IReadOnlyList<string> EnableSceneNames => [SceneNames.OutGameScratchLotteryTop, SceneNames.OutGameMap];

    /// <summary>Whether all cards win the grade below.</summary>
    public bool IsUseLotteryControl { get; set { field = value; Control(); } }
    public PrizeGrade LotteryControlPrizeGrade { get; set { field = value; Control(); } }

    void Control() => ScratchLottery.Control = IsUseLotteryControl ? LotteryControlPrizeGrade : null;

    public Task AddScratchItem100() =>
        ChangeAsync(item => ItemAcquisitionActions.NotifyAcquired(item with { Amount = 100 }, new RewardRouteKey(RewardRoute.Debug)));

    public Task RemoveScratchItem() => ChangeAsync(item =>
    {
        if (item.Amount > 0) ItemAcquisitionActions.NotifySpent([item]);
    });

    /// <param name="change">Called with the current scratch cards and how many the player has.</param>
    static async Task ChangeAsync(Action<ItemAmount> change)
    {
        if (ScratchMasterAPI.GetCurrentEvent() is not { } scratch) return;
        var type = (ItemType)scratch.CostItemType;
        var option = scratch.CostItemId.ToString(CultureInfo.InvariantCulture);
        change(new(type, InventoryStore.GetCount(type, option), option));
        // The screen only counts the cards when it opens.
        if (Scenes.IsLoaded(SceneNames.OutGameScratchLotteryTop)) await EventBus.Instance.PublishAsync(new OpenScratchTopAction());
    }
}
