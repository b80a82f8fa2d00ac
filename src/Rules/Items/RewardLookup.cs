namespace Ostra;

/// <summary>Names, descriptions and units for items that have no texts of their own.</summary>
public static class ItemWords
{
    static readonly MasterIndex<ItemWordEntity, (int Type, int Option)> Words = new(row => (row.ItemType, row.OptionId));

    /// <summary>Returns the unit that the item is counted in, or "" if it has none.</summary>
    public static string UnitOf(ItemType type, int optionId) => FindOrDefault(type, optionId)?.UnitName ?? "";

    /// <summary>Falls back to the row for the whole type (option 0) if there is none for this option.</summary>
    static ItemWordEntity? FindOrDefault(ItemType type, int optionId)
    {
        var words = DataContainers.Instance.Outgame.ItemWordList;
        return Words.Find(words, ((int)type, optionId)) ?? Words.Find(words, ((int)type, 0));
    }

    public static IItemWordEntity? Find(ItemType type, int optionId)
    {
        var word = FindOrDefault(type, optionId);
        if (word is null) Log.Error($"ItemWordEntity is null. ItemType : {(int)type} OptionId : {optionId}");
        return word;
    }
}

/// <summary>Name, text, rarity and colour of anything that can be a reward.</summary>
public static class RewardLookup
{
    public static string GetName(ItemType type, int id) => GetTexts(type, id).Name ?? "";
    public static string GetDescription(ItemType type, int id) => GetTexts(type, id).Description ?? "";

    /// <inheritdoc cref="ItemWords.UnitOf"/>
    public static string GetUnitWord(ItemType type, int id) => ItemWords.UnitOf(type, id);

    /// <summary>Returns 0 if the item has no rarity.</summary>
    public static int GetRarity(ItemType type, int id) => type switch
    {
        ItemType.Character or ItemType.CharacterLimitBreakPersonal => CharacterMasterAPI.GetCharacterEntity(id)?.Rarity,
        ItemType.SupportCard => SupportCardMasterAPI.GetSupportCardEntity(id)?.Rarity,
        ItemType.GachaTicket => GachaAPI.FindTicketById(id)?.Rarity,
        ItemType.AnotherCostume =>
            CharacterLook.Costume(id) is { } costume ? CharacterMasterAPI.GetCharacterEntity(costume.CharacterUniqId)?.Rarity : null,
        ItemType.Parts => (int)SkillDeckConverter.SplitPartsId(id).Rarity,
        ItemType.TradeTicket or ItemType.TradeSupportCardTicket => TradeMasterAPI.GetTicket(id)?.Rarity,
        _ => null,
    } ?? 0;

    public static PieceColor GetPieceColour(ItemType type, int id) =>
        type == ItemType.Character ? (PieceColor)(CharacterMasterAPI.GetCharacterBattleEntity(id)?.PieceColor ?? 0) : PieceColor.None;

    public static ThumbnailDto BuildDisplayRecord(ItemType type, int id)
    {
        var rarity = GetRarity(type, id);
        return new()
        {
            ItemType = type, ItemId = id, BackgroundRarity = rarity,
            RarityInfo = new() { PieceColor = GetPieceColour(type, id), Rarity = rarity }
        };
    }

    static (string? Name, string? Description) GetTexts(ItemType type, int id)
    {
        switch (type)
        {
            case ItemType.Character:
                var character = CharacterMasterAPI.GetCharacterEntity(id);
                return (character?.SkinName, character?.Description);
            case ItemType.CharacterLimitBreakPersonal:
                var owner = CharacterMasterAPI.GetCharacterEntity(id)?.SkinName;
                var charm = ItemWords.Find(type, 0);
                return (owner + charm?.Name, owner + charm?.Description);
            case ItemType.SupportCard:
                var card = SupportCardMasterAPI.GetSupportCardEntity(id);
                return (card?.CardName, card is null ? null : SupportCardMasterAPI.GetCardEffect(card.CardEffectId)?.Description);
            case ItemType.Furniture:
                var furniture = HideoutAPI.GetFurniture(id);
                return (furniture?.FurnitureName, furniture?.FurnitureFlavorText);
            case ItemType.HideoutBackGround:
                var background = HideoutAPI.GetBackground(id);
                return (background?.BackgroundName, background?.BackgroundFlavorText);
            case ItemType.GachaTicket:
                var ticket = GachaAPI.FindTicketById(id);
                return (ticket?.TicketName, ticket?.TicketDescription);
            case ItemType.AnotherCostume:
                return (CharacterLook.Costume(id)?.SkinName, ItemWords.Find(type, 0)?.Description);
            case ItemType.Parts:
                return (SkillDeckConverter.PartsIdName(id), SkillDeckConverter.PartsIdDescription(id));
            case ItemType.ImmediatePartsGacha:
                var box = PartsGachaMasterAPI.GetGacha(id);
                return (box?.Name, box?.Description);
            case ItemType.TradeTicket or ItemType.TradeSupportCardTicket:
                var trade = TradeMasterAPI.GetTicket(id);
                return (trade?.Name, trade?.Description);
            case ItemType.Emblem when id > 0:
                return (LocalizedText.Get($"emblem-{id}"), ItemWords.Find(type, 0)?.Description);
            case ItemType.VoicePack:
                var voices = VoicePackMasterAPI.Find(id);
                return (voices?.Name, voices?.Description);
            default:
                // These two have a different item for each event, the other types have a single one.
                var word = ItemWords.Find(type, type is ItemType.CollectingItem or ItemType.ExchangeEventItem ? id : 0);
                return (word?.Name, word?.Description);
        }
    }
}

/// <summary>The thumbnail of a reward, with the texts for cells that show it large.</summary>
public static class RewardViewInfo
{
    public static (ThumbnailDto Thumbnail, string Label, string Name) Build(ItemType type, int id)
    {
        var thumbnail = RewardLookup.BuildDisplayRecord(type, id);
        thumbnail.BackgroundRarity = Math.Max(1, thumbnail.BackgroundRarity);
        return type switch
        {
            ItemType.Character => (thumbnail, LocalizedText.Get("thumbnail-cache-reward-name-character"), RewardLookup.GetName(type, id)),
            ItemType.SupportCard =>
                (thumbnail, LocalizedText.Get("thumbnail-cache-reward-name-support-card"), RewardLookup.GetName(type, id)),
            ItemType.Parts or ItemType.CollectingItem => (thumbnail, RewardLookup.GetName(type, id), RewardLookup.GetDescription(type, id)),
            _ => (thumbnail, "", ""),
        };
    }
}
