namespace Ostra.Stores;

/// <summary>How a courier or a keepsake enters that was chosen and not drawn.</summary>
static class ItemEntrance
{
    /// <summary>None for other things. Whether it is new, or of use at all, is asked before the player gets it.</summary>
    public static TradeResultDto? Of(ItemType type, int id) => type switch
    {
        ItemType.SupportCard when SupportCardMasterAPI.GetSupportCardEntity(id) is { } card =>
            new(id, 0, card.Rarity, 0, card.CardName, default, null, SupportCardAPI.Get(id) is null, type,
                SupportCardAPI.Get(id)?.LimitBreakCount >= SupportCardAPI.GetLimitBreakMax() ? Worth("card", card.Rarity) : 0),
        ItemType.Character when CharacterMasterAPI.GetCharacterEntity(id) is { } character => new(
            id, character.CharacterId, character.Rarity, character.SkinId, character.SkinName,
            (PieceColor)(CharacterMasterAPI.GetCharacterBattleEntity(id)?.PieceColor ?? 0),
            ResourceLoader.LoadViewSetting<GachaResultViewSetting>(ResourceLoader.GetCharacterKey(id)),
            CharacterAPI.Find(id) is null, type,
            CharacterAPI.Find(id)?.LimitBreakCount >= CharacterAPI.GetLimitBreakMaxCount() ? Worth("chara", character.Rarity) : 0),
        _ => null,
    };

    static int Worth(string kind, int rarity) => CommonConstants.GetInt($"gacha_convert_{kind}_rarity_{rarity}");
}
