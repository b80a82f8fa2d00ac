namespace Ostra.Stores;

/// <summary>Describes how to present a courier or keepsake that the player has chosen, not drawn.</summary>
static class ItemPresentation
{
    /// <summary>
    /// Returns null for other items. Call this before the player gets the item, because it checks whether the item is new or would be converted into coins.
    /// </summary>
    public static TradeResultDto? Of(ItemType type, int id) => type switch
    {
        ItemType.SupportCard when SupportCardMasterAPI.GetSupportCardEntity(id) is { } card => OfCard(card, SupportCardAPI.Get(id)),
        ItemType.Character when CharacterMasterAPI.GetCharacterEntity(id) is { } character => OfCharacter(character, CharacterAPI.Find(id)),
        _ => null,
    };

    static TradeResultDto OfCard(CardEntity card, PlayerSupportCardInventoryRecord? owned)
    {
        var isAtBest = owned?.LimitBreakCount >= SupportCardAPI.GetLimitBreakMax();
        return new(card.UniqId, CharacterId: 0, card.Rarity, SkinId: 0, card.CardName, PieceColor: default, ViewSetting: null,
            IsNew: owned is null, ItemType.SupportCard, Ostra: isAtBest ? Worth("card", card.Rarity) : 0);
    }

    static TradeResultDto OfCharacter(CharacterEntity character, PlayerCharacterInventoryRecord? owned)
    {
        var id = character.UniqId;
        var isAtBest = owned?.LimitBreakCount >= CharacterAPI.GetLimitBreakMaxCount();
        var color = (PieceColor)(CharacterMasterAPI.GetCharacterBattleEntity(id)?.PieceColor ?? 0);
        var view = ResourceLoader.LoadViewSetting<GachaResultViewSetting>(ResourceLoader.GetCharacterKey(id));
        return new(id, character.CharacterId, character.Rarity, character.SkinId, character.SkinName, color, view, IsNew: owned is null,
            ItemType.Character, Ostra: isAtBest ? Worth("chara", character.Rarity) : 0);
    }

    static int Worth(string kind, int rarity) => CommonConstants.GetInt($"gacha_convert_{kind}_rarity_{rarity}");
}
