namespace Ostra.OutGame.Trade;

/// <summary>
/// A button beside items that the player has just received. It is only shown if one of them is a ticket for a trade, and leads to that trade.
/// </summary>
public sealed class TradeTicketButton : Component
{
    CommonButton _tradeButton = null!;

    public void Setup(IEnumerable<ThumbnailDto> got)
    {
        var ticket = got.FirstOrDefault(IsTicket);
        Node.Active = ticket is not null;
        if (ticket is null) return;
        _tradeButton.OnClickOnce.Subscribe(_ => Go(ticket)).AddTo(this);
    }

    public static bool IsTicket(ThumbnailDto item) => item.ItemType is ItemType.TradeTicket or ItemType.TradeSupportCardTicket;

    /// <summary>Opens the ticket's trade, which has the same id as the ticket.</summary>
    public static void Go(ThumbnailDto ticket) => SceneNavigator.ChangeScene(new TradeSceneContext(ticket.ItemId));
}
