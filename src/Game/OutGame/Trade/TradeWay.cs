using Ostra.Stores;
using Ostra.UI;

namespace Ostra.OutGame.Trade;

/// <summary>A key beside things that the player has just got. It is there when one of them is a ticket for the trades, and leads to them.</summary>
public sealed class TradeWay : Component
{
    CommonButton _tradeButton = null!;

    public void Setup(IEnumerable<ItemType> got)
    {
        Node.Active = got.Any(IsTicket);
        _tradeButton.OnClickOnce.Subscribe(_ => Go()).AddTo(this);
    }

    public static bool IsTicket(ItemType type) => type is ItemType.TradeTicket or ItemType.TradeSupportCardTicket;

    public static void Go() => SceneNavigator.ChangeScene(new TradeSceneContext(Scenes.Active.Name, 0));
}
