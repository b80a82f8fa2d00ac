/*
 * Keeps the player's courier records: it adds the first one, takes in further copies, and raises
 * or customises those already owned. Acquire and AcquireByTrade lead to AddOrLimitBreak, which
 * adds a record or raises the limit break count. The setters for level, limit breaks and skill go
 * through Raise, which compares the value before and after the change and reports growth to
 * missions. Records are found in Rows and changed through Store. Code that reads a record after
 * Store.Change relies on the same object holding the new values.
 */
namespace Ostra;

/// <summary>The couriers that the player owns. Getting one again breaks its limit. Couriers are never removed.</summary>
public static partial class CharacterAPI
{
    const int FirstCharacter = 1, MaxAwakeningStatus = 1;

    static List<PlayerCharacterInventoryRecord> Rows => Player.PlayerCharacterInventoryList;

    public static IReadOnlyList<PlayerCharacterInventoryRecord> GetAll() => Rows;
    public static int Count() => Rows.Count;
    public static bool HasNew() => Rows.Exists(row => row.IsNew);
    public static PlayerCharacterInventoryRecord? Find(int uniqId) => Rows.Find(row => row.UniqId == uniqId);

    /// <summary>Returns the current rarity, which awakening raises.</summary>
    public static int GetRarity(CharacterEntity character)
    {
        // Without a battle row no awakening can be applied, so the base rarity is returned. A
        // courier that is not owned counts as status 0.
        if (CharacterMasterAPI.GetCharacterBattleEntity(character.UniqId) is not { } battler) return character.Rarity;
        return CharacterMasterAPI.GetEffectiveRarity(battler, Find(character.UniqId)?.AwakeningStatus ?? 0);
    }

    public static bool IsOwned(int uniqId) => Find(uniqId) is not null;

    /// <summary>Returns the owned ones among these couriers, in the order in which the player got them.</summary>
    public static List<PlayerCharacterInventoryRecord> FindAll(IReadOnlyCollection<int> uniqIds) =>
        Rows.FindAll(row => uniqIds.Contains(row.UniqId));
    public static List<PlayerCharacterInventoryRecord> FindAll(PieceColor color) =>
        Rows.FindAll(row => CharacterMasterAPI.GetCharacterBattleEntity(row.UniqId)?.PieceColor == (int)color);

    public static int GetLimitBreakMaxCount() => CommonConstants.GetInt("character_limit_break_max_count");

    /// <summary>Gives new players their first courier, which is the same for all.</summary>
    public static void Initialize()
    {
        // Once there is a record, later calls do nothing. The first courier is added directly and
        // not through AddOrLimitBreak, so the mission counts made there do not happen for it.
        if (Rows.Count > 0) return;
        Store.InTransaction(() =>
        {
            Store.Add(NewRecord(FirstCharacter));
            HideoutAPI.GrantHideoutCharacter(FirstCharacter);
        });
    }

    // Acquiring couriers

    /// <param name="isGacha">True for a gacha, false for the prize box of an event.</param>
    public static AddResult Acquire(int uniqId, bool isGacha, int gachaId, bool sendLog)
    {
        if (sendLog)
            ActionLog.Send(ActionLogType.AcquireItem,
                $"{ItemType.Character},{uniqId},1,{(isGacha ? RewardRoute.Gacha : RewardRoute.BoxGacha)},{gachaId}");
        return AddOrLimitBreak(uniqId);
    }

    public static AddResult AcquireByTrade(int sourceId, int uniqId)
    {
        ActionLog.Send(ActionLogType.AcquireItem, $"{sourceId},{ItemType.Character},{uniqId},{RewardRoute.Trade}");
        return AddOrLimitBreak(uniqId);
    }

    /// <returns><see cref="AddResult.OstraCoin"/> if all limits are broken already: then the caller must grant coins instead.</returns>
    public static AddResult AddOrLimitBreak(int uniqId)
    {
        if (CharacterMasterAPI.GetCharacterEntity(uniqId) is not { } character) return AddResult.Failed;
        var result = AddResult.Failed;
        Store.InTransaction(() =>
        {
            // Counts each copy, while character_uniq below counts only the first one.
            Count("character");
            if (Find(uniqId) is not { } owned)
            {
                Count("character_uniq");
                if (AddNew(uniqId)) result = AddResult.Unlock;
                return;
            }
            // Decided before the change, as the change itself raises the count. With a maximum of
            // 4, a copy at count 3 raises it to 4 and gives LimitBreak; the next copy finds 4 < 4
            // false and gives OstraCoin.
            var canBreak = owned.LimitBreakCount < GetLimitBreakMaxCount();
            Store.Change(owned, row =>
            {
                // The number of copies grows even when no limit is left to break.
                row.PossessionCount++;
                if (canBreak) row.LimitBreakCount++;
            });
            result = canBreak ? AddResult.LimitBreak : AddResult.OstraCoin;
            if (!canBreak) return;
            // The record already holds the new count here, so the count before is one less.
            CountGrowth(character, MissionKeys.CharacterLlimitBreak, owned.LimitBreakCount - 1, owned.LimitBreakCount,
                who => new(who, character.SkinId));
        });
        return result;

        void Count(string mission)
        {
            PlayerMissionAPI.AddProgressByKey(mission, new(character.Rarity, character.CharacterId, character.SkinId));
            if (CharacterMasterAPI.IsPairCharacter(character))
                PlayerMissionAPI.AddCharacterProgress(mission, new(character.Rarity, character.CharacterId1, character.SkinId));
        }
    }

    public static bool AddNew(int uniqId)
    {
        // Find returns the first match, so a second record with the same id would never be reached
        // through it.
        if (IsOwned(uniqId))
        {
            Log.Error($"所持済みのキャラクターです: uniqId={uniqId} (a courier that the player has already)");
            return false;
        }
        Store.Add(NewRecord(uniqId));
        Analytics.TrackCharacterCount(Count());
        return true;
    }

    static PlayerCharacterInventoryRecord NewRecord(int uniqId) =>
        new() { UniqId = uniqId, Level = 1, PossessionCount = 1, SkillLevel = 1, IsUnlock = true, IsNew = true, UnlockDate = NowText };

    public static void ClearNewFlags() => Store.ChangeList(Rows.FindAll(row => row.IsNew), row => row.IsNew = false);

    // Raising a courier also counts for missions.

    public static void SetLevelAndExp(int uniqId, int level, int exp) => Raise(uniqId, MissionKeys.CharacterLevel,
        levelOf: row => row.Level,
        change: row =>
        {
            // Both values are stored as given. The caller must pass a level that fits the
            // experience and the limit, because nothing here derives or cuts either.
            row.Level = level;
            row.Exp = exp;
        },
        subjectOf: (owned, character, battler, who) =>
            new(0, CharacterMasterAPI.GetEffectiveRarity(battler, owned.AwakeningStatus), who, character.SkinId));

    public static void SetLimitBreakCount(int uniqId, int count) => Raise(uniqId, MissionKeys.CharacterLlimitBreak,
        levelOf: row => row.LimitBreakCount,
        change: row => row.LimitBreakCount = Math.Min(count, CommonConstants.GetInt("limit_break_count_limit")),
        subjectOf: (_, character, _, who) => new(who, character.SkinId));

    public static void SetSkillLevel(int uniqId, int skillLevel)
    {
        if (Find(uniqId) is not { } owned) return;
        Raise(uniqId, MissionKeys.CharacterSkillLevel,
            levelOf: row => row.SkillLevel,
            change: row => row.SkillLevel = Math.Min(skillLevel, CommonConstants.GetInt("skill_level_limit")),
            subjectOf: (_, character, battler, who) => new(battler.PieceColor, who, character.SkinId));
        // Logs the stored level after the cut, not the requested one: asking for 12 with a limit
        // of 10 logs 10.
        ActionLog.Send(ActionLogType.CharaSkillUp, $"{uniqId},{owned.SkillLevel}");
    }

    /// <summary>
    /// Here levelOf reads the value that counts as growth, change writes it, and subjectOf
    /// describes the courier to missions, once for each courier of a pair.
    /// </summary>
    static void Raise(int uniqId, string mission, Func<PlayerCharacterInventoryRecord, int> levelOf,
        Action<PlayerCharacterInventoryRecord> change,
        Func<PlayerCharacterInventoryRecord, CharacterEntity, PlayableCharacterEntity, int, MissionSubject> subjectOf)
    {
        if (Find(uniqId) is not { } owned) return;
        Store.InTransaction(() =>
        {
            // Must be read before the change, which overwrites it in the same record.
            var before = levelOf(owned);
            Store.Change(owned, change);
            // If a master row is missing, the change is still stored and only the mission count is
            // skipped.
            if (CharacterMasterAPI.GetCharacterEntity(uniqId) is { } character
                && CharacterMasterAPI.GetCharacterBattleEntity(uniqId) is { } battler)
                CountGrowth(character, mission, before, levelOf(owned), who => subjectOf(owned, character, battler, who));
        });
    }

    /// <summary>Counts the progress for missions. A pair counts for both of its couriers.</summary>
    static void CountGrowth(CharacterEntity character, string mission, int before, int after, Func<int, MissionSubject> subjectOf)
    {
        // An equal or lower value is no growth: a level set from 8 to 5, or a skill already at its
        // limit, reports nothing.
        if (after <= before) return;
        PlayerMissionAPI.AddUpgradeProgress(mission, subjectOf(character.CharacterId), after, before);
        if (CharacterMasterAPI.IsPairCharacter(character))
            PlayerMissionAPI.AddSpecificUpgradeProgress(mission, subjectOf(character.CharacterId1), after, before);
    }

    public static void SetAwakeningStatus(int uniqId, int status)
    {
        // A status above the maximum is ignored, not cut down to it. Unlike Raise, this reports
        // nothing to missions.
        if (status <= MaxAwakeningStatus) Store.Change(Find(uniqId), row => row.AwakeningStatus = status);
    }

    // Looks and voices that come with an awakening can be chosen once it is reached.

    public static bool SetVoice(int uniqId, SettingVoiceType type, int voiceNumber)
    {
        if (Find(uniqId) is not { } owned) return false;
        if (type == SettingVoiceType.Default)
        {
            if (!MainSkillVoiceAPI.IsVoiceUsable(uniqId, voiceNumber)) return false;
        }
        else
        {
            if (owned.AwakeningStatus < (int)GameEnumHelpers.AwakeningStatusOfVoice(type)) return false;
            // The number belongs to the default type only. Clearing it keeps a number from being
            // stored beside an awakening voice.
            voiceNumber = 0;
        }
        return Store.Change(owned, row =>
        {
            row.SettingSkillVoiceNumber = voiceNumber;
            row.SettingVoiceType = (int)type;
        });
    }

    public static void SetCostume(int uniqId, SettingCostumeType type)
    {
        if (Find(uniqId) is not { } owned) return;
        // The default look needs no awakening; the others need the status that belongs to them. If
        // it is not reached, the setting stays as it was and the caller is not told.
        if (type != SettingCostumeType.Default && owned.AwakeningStatus < (int)GameEnumHelpers.AwakeningStatusOfCostume(type)) return;
        Store.Change(owned, row => row.SettingCostumeType = (int)type);
    }
}
