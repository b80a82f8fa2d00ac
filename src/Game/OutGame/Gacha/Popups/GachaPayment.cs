using Ostra.Stores;

namespace Ostra.OutGame.Gacha;

/// <summary>What a draw costs, and what the player has of it.</summary>
/// <param name="BeforeDiscount">0 when the price is the usual one.</param>
/// <param name="TicketItemName">The name of the ticket; empty if it needn't be mentioned.</param>
public sealed record GachaPayment(int Draws, ItemType Cost, int Amount, int BeforeDiscount, GachaLimitPlayType Limit, int PaidCoins,
    int FreeCoins, int Tickets,
    string TicketName, string TicketIcon, GachaPlayState State, string TicketItemName = "", string TicketUnit = "")
{
    public bool CanPlay => State == GachaPlayState.CanPlay;

    public static GachaPayment Of(GachaPlayConfirmDto confirm)
    {
        var detail = confirm.Detail;
        var isNamed = confirm.Gacha.GachaType == nameof(GachaType.TicketOnlyVisible) && confirm.TicketName.Length > 0;
        return new(Draws: detail.NormalCnt + detail.FixCnt, Cost: (ItemType)detail.CostItemType, Amount: detail.CostItemVal,
            BeforeDiscount: detail.BeforeDiscountItemVal, Limit: GachaAPI.ParseLimitPlayType(detail.LimitPlayType),
            PaidCoins: confirm.PaidCoins, FreeCoins: confirm.FreeCoins, Tickets: confirm.TicketCount, TicketName: confirm.TicketName,
            TicketIcon: confirm.TicketIconName, State: confirm.Status, TicketItemName: isNamed ? confirm.TicketItemName : "",
            TicketUnit: confirm.TicketUnitName);
    }

    public static GachaPayment Of(FesGachaPlayConfirmDto confirm) => new(confirm.DrawCount, confirm.CostType, confirm.CostAmount,
        confirm.CostBeforeDiscount, confirm.LimitType,
        confirm.PaidCoins, confirm.FreeCoins, confirm.TicketCount, confirm.TicketName, confirm.TicketIconName, StateOf(confirm));

    static GachaPlayState StateOf(FesGachaPlayConfirmDto confirm)
    {
        var (owned, lack) = confirm.CostType switch
        {
            ItemType.Coin => (confirm.PaidCoins, GachaPlayState.LackCoin),
            ItemType.FreeCoin => (confirm.FreeCoins, GachaPlayState.LackCoin),
            ItemType.AllCoin => (confirm.PaidCoins + confirm.FreeCoins, GachaPlayState.LackAllCoin),
            ItemType.GachaTicket => (confirm.TicketCount, GachaPlayState.LackGachaTicket),
            _ => (-1, GachaPlayState.None),
        };
        return owned < confirm.CostAmount ? lack : GachaPlayState.CanPlay;
    }
}
