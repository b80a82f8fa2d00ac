using System.Globalization;

namespace Ostra.Stores;

/// <summary>How much the player has of anything that can be swapped.</summary>
public static class Holdings
{
    public static int Of(ItemType type, int id) => type switch
    {
        // Copies: the first one, and one for each limit break.
        ItemType.Character => CharacterAPI.Find(id) is { } character ? character.LimitBreakCount + 1 : 0,
        ItemType.SupportCard => SupportCardAPI.Get(id) is { } card ? card.LimitBreakCount + 1 : 0,
        ItemType.Furniture => HideoutAPI.GetOwnedFurniture(id)?.Amount ?? 0,
        ItemType.HideoutBackGround => HideoutAPI.GetOwnedBackground(id) is null ? 0 : 1,
        ItemType.Emblem => EmblemAPI.Find(id) is null ? 0 : 1,
        ItemType.AnotherCostume => AnotherCostumeAPI.IsOwned(id) ? 1 : 0,
        ItemType.Stamina => StatusAPI.GetStaminaCount(),
        ItemType.GachaTicket => CurrencyWalletStore.Instance.TicketCounts.GetValueOrDefault(id),
        ItemType.AllCoin => CurrencyWalletStore.Instance.TotalCoin.CurrentValue,
        ItemType.OstraCoin or ItemType.Coin or ItemType.FreeCoin => CurrencyWalletStore.GetBalance(type),
        ItemType.Gasoline => IdleAPI.Find(id)?.GasolineCount ?? 0,
        ItemType.IdleEventPoint => (int)Math.Min(IdleAPI.Find(id)?.IdlePoint ?? 0, int.MaxValue),
        ItemType.MarathonEventPoint => (int)Math.Min(MarathonAPI.Find(id)?.MarathonPoint ?? 0, int.MaxValue),
        ItemType.CollectingItem => ItemInventoryAPI.GetAmountWithOption(type, id),
        ItemType.ChallengeTicket => RaidAPI.Find(id)?.ChallengeTicketCount ?? 0,
        ItemType.Lottery => LotteryStateAPI.CountTickets(id != 0 ? id : LotteryModel.FindDistributingId(TimeUtility.Now)),
        ItemType.HideoutLocation => HideoutLocateApi.GetLocationInfo().Count(location => location.IsReleased),
        _ => InventoryStore.GetCount(type, id.ToString(CultureInfo.InvariantCulture)),
    };

    /// <summary>How many more of it the player could use: one outfit, and as much furniture as has a place.</summary>
    public static int RoomFor(ItemType type, int id) => type switch
    {
        ItemType.HideoutBackGround or ItemType.AnotherCostume or ItemType.Emblem => 1 - Of(type, id),
        ItemType.Furniture when HideoutAPI.GetFurniture(id) is { } furniture => Math.Max(0, furniture.LayoutLimitCount - Of(type, id)),
        _ => int.MaxValue,
    };
}
