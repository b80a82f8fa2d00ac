using Ostra.Common.API;

namespace Ostra.InGame;

/// <summary>Reads the couriers of a team with their cards, as strong as the player has made them.</summary>
public static class PartyLoader
{
    /// <param name="gainedExp">What each courier gains when the stage is cleared.</param>
    public static IReadOnlyList<PartyCharacterProfile> Load(IEnumerable<IPlayerDeckRecordView> deck, int gainedExp) =>
        [.. deck.Select(row => Load(row.ChracterSlot, [row.CardSlot1, row.CardSlot2, row.CardSlot3], gainedExp)).OfType<PartyCharacterProfile>()];

    /// <summary>Loads a team for a raid, where couriers gain no experience.</summary>
    public static IReadOnlyList<PartyCharacterProfile> LoadRaidTeam(int team) => [.. RaidDeckAPI.GetDeck(team)
        .Where(row => row.CharacterSlot > 0)
        .Select(row => Load(row.CharacterSlot, [row.CardSlot1, row.CardSlot2, row.CardSlot3], gainedExp: 0)).OfType<PartyCharacterProfile>()];

    /// <summary>Returns null if the player doesn't have the courier, or if the master data lacks it or its skill.</summary>
    public static PartyCharacterProfile? Load(int uniqId, IReadOnlyList<int> cards, int gainedExp)
    {
        var character = CharacterMasterAPI.GetCharacterEntity(uniqId);
        var battle = CharacterMasterAPI.GetCharacterBattleEntity(uniqId);
        var owned = CharacterAPI.Find(uniqId);
        if (owned is null)
        {
            Log.Error($"courier {uniqId} of the team is not the player's");
            return null;
        }
        if (character is null || battle is null)
        {
            Log.Error($"courier {uniqId} of the team is not in the master data");
            return null;
        }

        var rarity = CharacterMasterAPI.GetEffectiveRarity(battle, owned.AwakeningStatus);
        var growth = CharacterMasterAPI.GetCharacterRarityEntity(rarity);
        var skills = CharacterMasterAPI.GetSkillSet(character, battle, owned.AwakeningStatus);
        if (MainSkillOf(skills.MainSkillId) is not { } mainSkill)
        {
            Log.Error($"courier {uniqId} has no skill {skills.MainSkillId}");
            return null;
        }
        var subSkill = SkillMasterAPI.GetSubSkill(skills.SubSkillId);
        var levelCap = growth is null ? 1 : CharacterMasterAPI.GetLevelLimit(growth, owned.LimitBreakCount);
        var expAfter = owned.Exp + gainedExp;
        var power = ByColor(CharacterMasterAPI.GetPower(battle, owned.Level, owned.LimitBreakCount, owned.AwakeningStatus));
        return new()
        {
            CharacterUniqId = uniqId,
            CharacterMaster = character,
            Name = AnotherCostumeMasterAPI.GetEquippedAnotherCostume(uniqId)?.SkinName ?? character.SkinName,
            Rarity = rarity,
            Color = (PieceColor)battle.PieceColor,
            MainSkill = mainSkill,
            SubSkill = subSkill,
            SkillLevel = owned.SkillLevel,
            SkillLevelLimit = CommonConstants.GetInt("skill_level_limit"),
            FullDescription = Describe(),
            OwnPower = power.Values.Sum(),
            Power = WithGroupLevel((PieceColor)battle.PieceColor, power),
            Cards = LoadCards(cards),
            Level = owned.Level,
            LevelCap = levelCap,
            ExpAfterStage = owned.Level < levelCap ? expAfter : 0,
            LevelSteps = owned.Level < levelCap ? CharacterMasterAPI.GetNeedExpList(growth, owned.Level, expAfter) : [],
        };

        MainSkill? MainSkillOf(int id) =>
            SkillMasterAPI.GetMainSkill(id, skills.SkillName, skills.SkillLevelEffectType, skills.SkillGaugeMaxPieceCount, owned.SkillLevel);

        string Describe()
        {
            var first = $"{mainSkill.Description}\n{subSkill?.Description}";
            if (skills.MainSkillSecondId < 1) return first;
            var heading = InGameTextConstants.Get("skill_count_num_label");
            return $"{string.Format(heading, 1)}\n{first}\n{string.Format(heading, 2)}\n"
                + $"{MainSkillOf(skills.MainSkillSecondId)?.Description}\n{SkillMasterAPI.GetSubSkill(skills.SubSkillSecondId)?.Description}";
        }
    }

    /// <summary>Adds the bonus of the colour's group level, which depends on the levels of all the player's couriers of that colour.</summary>
    static Dictionary<PieceColor, int> WithGroupLevel(PieceColor color, Dictionary<PieceColor, int> own)
    {
        var power = new Dictionary<PieceColor, int>(own);
        var level = GroupLevelAPI.GetCurrentGroupLevel(CharacterAPI.FindAll(color).Sum(owned => owned.Level));
        if (GroupLevelAPI.GetGroupLevelUpScoreEntity((int)color, level) is not { } more) return power;
        Add(PieceColor.Blue, more.ScoreUpBlue);
        Add(PieceColor.Green, more.ScoreUpGreen);
        Add(PieceColor.Purple, more.ScoreUpPurple);
        Add(PieceColor.Red, more.ScoreUpRed);
        Add(PieceColor.Yellow, more.ScoreUpYellow);
        return power;

        void Add(PieceColor to, int bonus) => power[to] = power.GetValueOrDefault(to) + bonus;
    }

    /// <summary>The card that the master data lists last comes first.</summary>
    static IReadOnlyList<EquippedCard> LoadCards(IReadOnlyList<int> uniqIds)
    {
        var equipped = new List<EquippedCard>();
        foreach (var card in SupportCardMasterAPI.GetSupportCardEntities())
        {
            if (!uniqIds.Contains(card.UniqId) || SupportCardAPI.Get(card.UniqId) is not { } owned) continue;
            equipped.Insert(0, new(card, SupportCardMasterAPI.GetCardEffect(card.CardEffectId),
                ByColor(SupportCardMasterAPI.GetPower(card, owned.Level, owned.LimitBreakCount))));
        }
        return equipped;
    }

    static Dictionary<PieceColor, int> ByColor(PowerDto? power) =>
        power?.PowerByColor.ToDictionary(share => (PieceColor)share.Key, share => share.Value) ?? [];
}
