/*
 * Reads and changes the player's support card rows, and combines them with master data into
 * limits, thumbnails, power and details. A new copy comes in through Acquire, which logs it, or
 * straight through Grant, which unlocks the card, breaks a limit or tells the caller to give
 * coins. SetLevel and SetLimitBreak share Raise, so stored change and mission progress stay in one
 * transaction. Rows are edited through Store, and reads go to the player's list each time.
 */
namespace Ostra;

/// <summary>The support cards that the player owns; they grow like couriers.</summary>
public static class SupportCardAPI
{
    const int FirstCard = 1;

    static List<PlayerSupportCardInventoryRecord> Rows => Player.PlayerSupportCardInventoryList;

    public static IReadOnlyList<PlayerSupportCardInventoryRecord> GetAll() => Rows;
    public static int Count() => Rows.Count;
    public static bool HasNew() => Rows.Exists(row => row.IsNew);
    public static PlayerSupportCardInventoryRecord? Get(int uniqId) => Rows.Find(row => row.UniqId == uniqId);
    public static bool IsOwned(int uniqId) => Get(uniqId) is not null;
    public static PlayerSupportCardInventoryRecord? GetFirst() => Rows.FirstOrDefault();
    public static List<PlayerSupportCardInventoryRecord> GetMany(IReadOnlyCollection<int> uniqIds) =>
        Rows.FindAll(row => uniqIds.Contains(row.UniqId));
    public static int GetLimitBreakMax() => CommonConstants.GetInt("card_limit_break_max_count");

    public static void InitializeInventory()
    {
        // Acts only on an empty list, so repeated calls add nothing. The row is added directly,
        // without mission progress.
        if (Rows.Count == 0) Store.Add(NewRecord(FirstCard));
    }

    /// <param name="isGacha">True for a gacha, false for the prize box of an event.</param>
    public static AddResult Acquire(int uniqId, bool isGacha, int sourceId, bool sendLog)
    {
        // The log goes out before Grant runs, so it doesn't depend on the result.
        if (sendLog)
            ActionLog.Send(ActionLogType.AcquireItem,
                $"{ItemType.SupportCard},{uniqId},1,{(isGacha ? RewardRoute.Gacha : RewardRoute.BoxGacha)},{sourceId}");
        return Grant(uniqId);
    }

    /// <returns><see cref="AddResult.OstraCoin"/> if all limits are broken already: then the caller must grant coins instead.</returns>
    public static AddResult Grant(int uniqId)
    {
        // An id without master data ends here, before missions or rows are touched.
        if (SupportCardMasterAPI.GetSupportCardEntity(uniqId) is not { } card) return AddResult.Failed;
        // The lambda can't return a value to the caller, so it sets this variable; Failed stands
        // unless a branch replaces it.
        var result = AddResult.Failed;
        Store.InTransaction(() =>
        {
            // Counts each copy, while SupportCardUniq below counts only a card that the player
            // doesn't own yet.
            PlayerMissionAPI.AddProgressByKey(MissionKeys.SupportCard, new(card.Rarity, uniqId));
            if (Get(uniqId) is not { } owned)
            {
                PlayerMissionAPI.AddProgressByKey(MissionKeys.SupportCardUniq, new(card.Rarity, uniqId));
                if (Unlock(uniqId)) result = AddResult.Unlock;
                return;
            }
            // Decided before the change, because the change raises the count it tests. With a
            // maximum of 4, a card at 3 goes to 4 and gives LimitBreak; the next copy finds 4 < 4
            // false, raises only PossessionCount and gives OstraCoin.
            var canBreak = owned.LimitBreakCount < GetLimitBreakMax();
            Store.Change(owned, row =>
            {
                row.PossessionCount++;
                if (canBreak) row.LimitBreakCount++;
            });
            // Read after the change, so owned already has the new count and the old one is one
            // less.
            if (canBreak)
                PlayerMissionAPI.AddUpgradeProgress(MissionKeys.SupportCardLlimitBreak, uniqId, owned.LimitBreakCount,
                    owned.LimitBreakCount - 1);
            result = canBreak ? AddResult.LimitBreak : AddResult.OstraCoin;
        });
        return result;
    }

    /// <summary>
    /// Adds the row only; mission progress is left to Grant. A card that is owned already is logged
    /// as an error and stays as it was, which keeps one row for each id.
    /// </summary>
    public static bool Unlock(int uniqId)
    {
        if (IsOwned(uniqId))
        {
            Log.Error($"所持済みのカードです: uniqId={uniqId} (a keepsake that the player has already)");
            return false;
        }
        Store.Add(NewRecord(uniqId));
        return true;
    }

    static PlayerSupportCardInventoryRecord NewRecord(int uniqId) =>
        new() { UniqId = uniqId, Level = 1, PossessionCount = 1, IsUnlock = true, IsNew = true, UnlockDate = NowText };

    /// <summary>
    /// FindAll collects the new rows into a list of their own first, so clearing flags can't
    /// disturb the search.
    /// </summary>
    public static void ClearNewFlags() => Store.ChangeList(Rows.FindAll(row => row.IsNew), row => row.IsNew = false);

    // Raising a card also counts for missions.

    public static void SetLevel(int uniqId, int level, int exp) => Raise(uniqId,
        levelOf: row => row.Level,
        change: row =>
        {
            row.Level = level;
            row.Exp = exp;
        },
        countForMissions: (before, after) =>
        {
            var rarity = SupportCardMasterAPI.GetRarity(uniqId);
            PlayerMissionAPI.AddUpgradeProgress(MissionKeys.SupportCardLevel, new(0, rarity, uniqId), after, before);
        });

    /// <summary>
    /// Stores at most the configured limit: with a limit of 4, a count of 6 becomes 4, and missions
    /// get 4 as well.
    /// </summary>
    public static void SetLimitBreak(int uniqId, int count) => Raise(uniqId,
        levelOf: row => row.LimitBreakCount,
        change: row => row.LimitBreakCount = Math.Min(count, CommonConstants.GetInt("limit_break_count_limit")),
        countForMissions: (before, after) => PlayerMissionAPI.AddUpgradeProgress(MissionKeys.SupportCardLlimitBreak, uniqId, after, before));

    /// <summary>
    /// Does nothing for a card that isn't owned. The old value must be read before the change,
    /// since owned itself is changed. Going from 5 to 8 passes (5, 8) to countForMissions; an equal
    /// or lower value is stored but not counted.
    /// </summary>
    static void Raise(int uniqId, Func<PlayerSupportCardInventoryRecord, int> levelOf, Action<PlayerSupportCardInventoryRecord> change,
        Action<int, int> countForMissions)
    {
        if (Get(uniqId) is not { } owned) return;
        Store.InTransaction(() =>
        {
            var before = levelOf(owned);
            Store.Change(owned, change);
            if (levelOf(owned) > before) countForMissions(before, levelOf(owned));
        });
    }

    // Levels

    public static int LevelLimitFor(int uniqId, int limitBreakCount) =>
        SupportCardMasterAPI.GetSupportCardRarityEntity(uniqId) is { } growth ? LevelLimitFor(growth, limitBreakCount) : 0;

    /// <summary>
    /// Counts of 4 and above share the last limit.
    /// </summary>
    public static int LevelLimitFor(CardLevelEntity growth, int limitBreakCount) => limitBreakCount switch
    {
        0 => growth.LevelLimitDefault,
        1 => growth.LevelLimit1,
        2 => growth.LevelLimit2,
        3 => growth.LevelLimit3,
        _ => growth.LevelLimit4,
    };

    public static int GetLevelLimit(int uniqId) => Get(uniqId) is { } owned ? LevelLimitFor(uniqId, owned.LimitBreakCount) : 0;
    public static int GetNeedExp(int uniqId, int level) => SupportCardMasterAPI.GetSupportCardExpTableEntity(uniqId, level)?.NeedExp ?? 0;
    /// <summary>
    /// Stops at the card's limit: with a limit of 50, level 49 gives 50 and 50 stays 50. A card
    /// that isn't owned has limit 0, so the result is at most 0.
    /// </summary>
    public static int NextLevel(int uniqId, int level) => Math.Min(level + 1, GetLevelLimit(uniqId));

    /// <summary>Returns the card's thumbnail, with the level and limit breaks that the player's card has.</summary>
    public static ThumbnailDto ThumbnailOf(CardEntity card)
    {
        var owned = Get(card.UniqId);
        return new()
        {
            ItemType = ItemType.SupportCard, ItemId = card.UniqId, BackgroundRarity = card.Rarity,
            Growth = new()
            {
                PieceColor = (PieceColor)card.PieceColor, Level = owned?.Level ?? 0,
                LimitBreakCount = owned?.LimitBreakCount ?? 0, Rarity = card.Rarity
            },
        };
    }

    /// <summary>Returns a card's power. If the player doesn't own it, this is its power at level 0.</summary>
    public static PowerDto? GetPower(CardEntity card)
    {
        var owned = Get(card.UniqId);
        return SupportCardMasterAPI.GetPower(card, owned?.Level ?? 0, owned?.LimitBreakCount ?? 0);
    }

    public static SupportCardStatusDto? BuildDetail(int uniqId) =>
        Get(uniqId) is { } owned ? BuildDetail(uniqId, owned.Exp, owned.LimitBreakCount) : null;

    /// <summary>Describes a card with the given progress, whether it has got that far or not.</summary>
    public static SupportCardStatusDto? BuildDetail(int uniqId, int exp, int limitBreakCount)
    {
        if (SupportCardMasterAPI.GetSupportCardEntity(uniqId) is not { } card) return null;
        var level = SupportCardMasterAPI.GetLevelOfExp(uniqId, exp);
        var limit = LevelLimitFor(uniqId, limitBreakCount);
        // NeedExp is a running total, so NextExp is the total at which the current level began and
        // TotalExp the one for the next level. At level 10 they come from rows 10 and 11; at the
        // limit both come from the same row.
        return new()
        {
            Name = card.CardName, Level = level, MaxLevel = limit, Exp = exp, NextExp = GetNeedExp(uniqId, level),
            TotalExp = GetNeedExp(uniqId, Math.Min(level + 1, limit)),
            Rarity = (SupportCardRarity)card.Rarity, LimitBreakCount = limitBreakCount,
            Power = SupportCardMasterAPI.GetPower(card, level, limitBreakCount),
            EffectText = SupportCardMasterAPI.GetCardEffect(card.CardEffectId)?.Description ?? "",
            EpisodeText = SupportCardMasterAPI.GetStoryName(uniqId),
        };
    }
}
