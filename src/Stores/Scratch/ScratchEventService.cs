using System.Globalization;

namespace Ostra.Stores;

/// <summary>The scratch lottery that was running when the current scene was opened: its period, and the price of a draw.</summary>
public sealed class ScratchEventService
{
    // Read when first needed. The title screen creates all stores before there is any data: reading would only delay its first frame.
    readonly Lazy<ScratchBaseEntity?> _entity = new(ScratchMasterAPI.GetCurrentEvent);

    public ScratchBaseEntity? Entity => _entity.Value;

    public ScratchState Term() => Entity switch
    {
        null => ScratchState.None,
        { IsMaintenance: true } => ScratchState.Maintenance,
        var current when TimeUtility.IsWithinPeriod(current.StartDate, current.EndDate) => ScratchState.Open,
        var current when TimeUtility.IsWithinPeriod(current.EndDate, current.PrizeReceiveEndDate) => ScratchState.ReceiveTerm,
        _ => ScratchState.None,
    };

    ScratchBaseEntity Current => Entity ?? throw new InvalidOperationException("scratchBaseEntity が null (no cards are on sale)");

    public bool IsRankingRegistered() => ScratchAPI.FindScratch(Current.ScratchEventId) is { IsRegisterRanking: true };
    public void RegisterEvent() => ScratchAPI.AddScratch(Current.ScratchEventId);

    /// <summary>Returns the price of a draw, which is one card.</summary>
    public RequiredItemDTO GetCost()
    {
        var type = (ItemType)Current.CostItemType;
        var option = Current.CostItemId.ToString(CultureInfo.InvariantCulture);
        var held = InventoryStore.GetCount(type, option);
        return new(new(type, held, option), 1, held >= 1);
    }

    public ScratchEventDto EventInfo(ScratchState term) => new(
        EventId: Current.ScratchEventId, State: term, Title: Current.Title, TopImageName: Current.TopImageName,
        StartDate: Current.StartDate, EndDate: Current.EndDate, Cost: GetCost(), LimitedMissionId: Current.LimitedMissionId,
        ShopItemId: Current.ShopItemId, HasAdvert: Current.EnableCm, CanWatchAdvert: DateAPI.IsScratchAdDue());

    public void PayCost()
    {
        var cost = GetCost();
        ItemAcquisitionActions.NotifySpent([cost.ItemDto with { Amount = cost.RequiredCount }]);
    }
}
