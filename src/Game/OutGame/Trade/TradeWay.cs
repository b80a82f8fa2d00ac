namespace Ostra.OutGame.Trade;

/// <summary>
/// A key beside things that the player has just got. It is there when one of them is a ticket for the trades, and leads to them.
/// </summary>
public sealed class TradeWay : Component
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

    /// <summary>Each ticket has a trade of its own number.</summary>
    public static void Go(ThumbnailDto ticket) => SceneNavigator.ChangeScene(new TradeSceneContext(ticket.ItemId));
}
