namespace Ostra.Stores;

/// <summary>Builds the list entries of owned couriers. Returns null for one that is missing in the master data.</summary>
static class CharacterLists
{
    public static CharacterInventoryItemDto? Describe(PlayerCharacterInventoryRecord owned)
    {
        if (CharacterMasterAPI.GetCharacterEntity(owned.UniqId) is not { } character
            || CharacterMasterAPI.GetCharacterBattleEntity(owned.UniqId) is not { } battler) return null;
        var rarity = CharacterMasterAPI.GetEffectiveRarity(battler, owned.AwakeningStatus);
        return new()
        {
            Thumbnail = new()
            {
                ItemType = ItemType.Character, ItemId = owned.UniqId, BackgroundRarity = rarity is >= 2 and <= 4 ? rarity : 1,
                Growth = new()
                {
                    PieceColor = (PieceColor)battler.PieceColor, Level = owned.Level, LimitBreakCount = owned.LimitBreakCount,
                    Rarity = rarity
                },
            },
            Power = CharacterMasterAPI.GetPower(battler, owned.Level, owned.LimitBreakCount, owned.AwakeningStatus),
            Skill = CharacterAPI.GetDetail(owned.UniqId)?.Skill ?? new(),
            Tags = new CharacterCategoryTags(character),
            AcquiredAt = SupportCardLists.Date(owned.UnlockDate),
            CanAwaken = CharacterAPI.CanAwaken(battler, owned),
            CanAwakenFurther = CharacterMasterAPI.CanAwaken(character, battler, owned.AwakeningStatus + 1),
            SlotState = AnotherCostumeAPI.GetState(owned.UniqId),
            ServiceFlag = MainSkillVoiceAPI.HasUnlockedVoice(owned.UniqId),
        };
    }

    /// <summary>The tags that a filter can offer for these couriers.</summary>
    public static (string[] Names, string[] Series) Tags(IEnumerable<CharacterInventoryItemDto> listed)
    {
        var tags = listed.Select(item => item.Tags).OfType<CategoryTags>().ToList();
        var names = tags.Select(tag => tag.Category1).Concat(tags.Select(tag => tag.Category2)).OfType<string>()
            .Where(name => name != AppConstants.UnsetText).Distinct();
        var series = tags.Select(tag => tag.Category3).OfType<string>().Distinct();
        return ([.. names], [.. series]);
    }
}

static class SupportCardLists
{
    public static int Frame(int rarity) => rarity is 2 or 3 ? rarity : 1;
    public static DateTime Date(string text) => text is "" or AppConstants.UnsetText ? default : TimeUtility.Parse(text);

    public static CharacterInventoryItemDto? Describe(PlayerSupportCardInventoryRecord owned)
    {
        if (SupportCardMasterAPI.GetSupportCardEntity(owned.UniqId) is not { } card) return null;
        return new()
        {
            Thumbnail = new()
            {
                ItemType = ItemType.SupportCard, ItemId = owned.UniqId, BackgroundRarity = Frame(card.Rarity),
                Growth = new()
                {
                    PieceColor = (PieceColor)card.PieceColor, Level = owned.Level, LimitBreakCount = owned.LimitBreakCount,
                    Rarity = card.Rarity
                },
            },
            Power = SupportCardMasterAPI.GetPower(card, owned.Level, owned.LimitBreakCount),
            Tags = new SupportCardCategoryTags(card),
            AcquiredAt = Date(owned.UnlockDate),
        };
    }
}
