namespace Ostra.Stores;

/// <summary>Describes how to present a courier or keepsake that the player has chosen, not drawn.</summary>
static class ItemPresentation
{
    /// <summary>
    /// Returns null for other items. Call this before the player gets the item, because it checks whether the item is new or would be converted into coins.
    /// </summary>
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
