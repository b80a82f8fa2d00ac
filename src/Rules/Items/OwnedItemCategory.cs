namespace Ostra;

/// <summary>The tabs of the list of owned items.</summary>
public enum OwnedItemCategory { None = 0, Ticket = 1, Powerup = 2, Other = 3 }

public static class OwnedItemCategoryTable
{
    public static OwnedItemCategory GetCategory(ItemType type) => type switch
    {
        ItemType.GachaTicket or ItemType.ImmediateGachaDefinite3 or ItemType.ImmediateGachaDefiniteCharacter3
            or ItemType.ImmediateGachaDefiniteSupportCard3 or ItemType.ImmediateGachaRateDoubleCharacter3 => OwnedItemCategory.Ticket,
        >= ItemType.CharacterExpUpS and <= ItemType.SupportCardLimitBreak3 => OwnedItemCategory.Powerup,
        ItemType.PartsExpUp or ItemType.CharacterAwakeningStar => OwnedItemCategory.Powerup,
        ItemType.Bolt or ItemType.SkipTicket or ItemType.TradeTicket or ItemType.TradeSupportCardTicket => OwnedItemCategory.Other,
        _ => OwnedItemCategory.None,
    };
}
