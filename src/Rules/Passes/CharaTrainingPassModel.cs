/*
 * Builds the state of one courier training pass for display and for handing out rewards. The
 * constructor does the work and also writes to the player's data: it loads the details and passes,
 * unlocks the next list of each finished series, then builds a view for each unlocked detail,
 * which records the rewards reached. The order matters, because the views read the premium state
 * from the loaded passes. The views are a snapshot, while the reward checks ask GamePassAPI again
 * at each call.
 */
namespace Ostra;

/// <summary>
/// A pass that rewards training couriers. The levels of all looks of a courier are added up. The pass has several series (divisions) of
/// reward lists (details); the next list of a series is unlocked when all rewards of the one before have been received.
/// </summary>
public sealed class CharaTrainingPassModel : GamePassModel
{
    readonly List<GamePassDetailEntity> _details;
    /// <summary>
    /// One list for each division. UnlockNextDetails takes the last row of each as the newest, and
    /// would throw on an empty list.
    /// </summary>
    readonly List<List<PlayerGamePassRecord>> _passes;
    readonly List<CharaTrainingPassViewDto> _views;

    public CharaTrainingPassModel(IGamePassBaseEntity pass)
    {
        Id = pass.GamePassId;
        PassType = (GamePassType)pass.GamePassType;
        _details = GamePassMasterAPI.GetOpenDetails(Id);
        GamePassAPI.GetRewardsByDivision(_details);
        _passes = GamePassAPI.GetPassesByDivision(_details);
        // Read again after an unlock, or the new detail would be missing from the passes and from
        // the views built next.
        if (UnlockNextDetails()) _passes = GamePassAPI.GetPassesByDivision(_details);
        // Shows each division up to its newest unlocked detail. With details 11, 12 and 13 and a
        // pass for 12, views are built for 11 and 12.
        _views = [.. from last in GamePassAPI.GetLatestPerDivision(_passes)
                     from detail in _details
                     where detail.ReferenceDivisionIndex == last.ReferenceDivisionIndex && detail.GamePassDetailId <= last.GamePassDetailId
                     select BuildView(detail)];
    }

    public int Id { get; }
    public GamePassType PassType { get; }
    public RewardRoute Route => RewardRoute.CharaTrainingPassReward;
    public RewardSource Source => RewardSource.CharaTrainingPassReward;

    public IReadOnlyList<GamePassDetailEntity> Details => _details;
    /// <summary>Includes the details that the player has already completed.</summary>
    public IReadOnlyList<CharaTrainingPassViewDto> Views => _views;

    /// <summary>The detail of each division that was unlocked last.</summary>
    public IEnumerable<GamePassDetailEntity> OpenDetails => GamePassAPI.GetLatestPerDivision(_passes)
        .SelectMany(latest => _details.Where(detail => detail.GamePassDetailId == latest.GamePassDetailId));

    /// <summary>
    /// One premium pass in any division is enough; IsPremiumDetail asks about a single detail.
    /// </summary>
    public bool IsPremium => Passes.Any(row => row.IsPremium);
    public bool IsNew => Passes.Any(row => row.IsNew);
    public bool HasReceivableReward => _details.Exists(detail => HasReceivableRewardIn(detail.ReferenceDivisionIndex));
    /// <summary>
    /// Looks only at records that exist. Details without records don't hold it back, and with no
    /// records at all it is true.
    /// </summary>
    public bool IsAllReceived => Rewards.All(row => row.IsReceived);

    public bool IsPremiumDetail(int detailId) => Passes.Any(row => row.GamePassDetailId == detailId && row.IsPremium);
    public bool IsNewDetail(int detailId) => Passes.Any(row => row.GamePassDetailId == detailId && row.IsNew);

    /// <summary>Whether a reward was reached and not yet received. Premium rewards count only if the premium track was bought.</summary>
    public bool HasReceivableRewardIn(int division)
    {
        // Collects the premium rewards of details whose premium track wasn't bought, so that they
        // can be left out below.
        var free = GamePassAPI.GetFreeDetailIds(division);
        var locked = GamePassMasterAPI.GetDivisionRewards(division)
            .Where(reward => reward.GamePassRewardType == PassTrack.Premium && free.Contains(reward.GamePassDetailId))
            .Select(reward => reward.GamePassRewardId).ToHashSet();
        // A ClearDate of 0 marks a record that was added before its reward was reached.
        return GamePassAPI.GetDivisionRewards(division)
            .Any(row => row.ClearDate != 0 && !row.IsReceived && !locked.Contains(row.GamePassRewardId));
    }

    public bool IsAllReceivedIn(int division) => Rewards.Where(row => row.DivisionIndex == division).All(row => row.IsReceived);
    /// <summary>
    /// True when no records exist, so RecordAllRewards must have run before the answer can mean
    /// that a detail is finished.
    /// </summary>
    public bool IsAllReceivedOf(int detailId, int division) =>
        GamePassAPI.FindRewards(detailId, division).TrueForAll(row => row.IsReceived);

    /// <summary>
    /// Null for a detail that isn't unlocked yet, since it has no view.
    /// </summary>
    public IGamePassViewDto? FindDetail(int detailId) => _views.Find(view => view.DetailId == detailId);

    IEnumerable<PlayerGamePassRecord> Passes => _passes.SelectMany(rows => rows);

    /// <summary>
    /// A detail that is listed twice for the same division would otherwise bring its records in
    /// twice.
    /// </summary>
    IEnumerable<PlayerGamePassRewardRecord> Rewards => _details
        .DistinctBy(detail => (detail.GamePassDetailId, detail.ReferenceDivisionIndex))
        .SelectMany(detail => GamePassAPI.FindRewards(detail.GamePassDetailId, detail.ReferenceDivisionIndex));

    /// <summary>
    /// Moves each division on by one detail at most, because the newly unlocked one isn't checked
    /// in the same run. Returns whether the passes must be read again.
    /// </summary>
    bool UnlockNextDetails()
    {
        var unlocked = false;
        foreach (var last in _passes.Select(rows => rows[^1]).ToList())
        {
            // Must come before the check: with only the reached rewards on record, a half-finished
            // detail would look complete as soon as those were received.
            RecordAllRewards(last.GamePassDetailId, last.ReferenceDivisionIndex);
            if (!IsAllReceivedOf(last.GamePassDetailId, last.ReferenceDivisionIndex)) continue;
            var division = _details.FindAll(detail => detail.ReferenceDivisionIndex == last.ReferenceDivisionIndex);
            // The next detail is the one with the smallest id above the current one, so gaps and
            // list order don't matter: after 11, of 14 and 12, it is 12.
            var next = division.FindAll(detail => detail.GamePassDetailId > last.GamePassDetailId).MinBy(detail => detail.GamePassDetailId);
            if (next is null) continue;
            // The pass and its reward records belong together; a pass without records would count
            // as fully received.
            Store.InTransaction(() =>
            {
                GamePassAPI.EnsurePass(next, isNew: true);
                RecordAllRewards(next.GamePassDetailId, next.ReferenceDivisionIndex);
            });
            unlocked = true;
        }
        return unlocked;
    }

    /// <summary>Adds missing records, even for rewards not yet reached, because a detail counts as done when all its records are received.</summary>
    static void RecordAllRewards(int detailId, int division)
    {
        // Only rewards without a record are added, so existing dates and received marks stay as
        // they are.
        var known = GamePassAPI.FindRewards(detailId, division).Select(row => row.GamePassRewardId).ToHashSet();
        var missing = GamePassMasterAPI.GetDetailRewards(detailId, division).FindAll(reward => !known.Contains(reward.GamePassRewardId));
        GamePassAPI.RecordRewards(missing, isReceived: false, clearDate: 0);
    }

    /// <summary>
    /// Not a plain read: it also records the rewards that the current level has reached.
    /// </summary>
    CharaTrainingPassViewDto BuildView(GamePassDetailEntity detail)
    {
        var division = detail.ReferenceDivisionIndex;
        // If the courier isn't in the master data, looks and owned are empty, the level is 0 and
        // the name is blank, but the view is still built.
        var target = CharacterMasterAPI.GetCharacterEntity(detail.OptionId);
        var looks = target is null ? [] : LooksOf(target.CharacterId);
        var ids = looks.Select(who => who.UniqId).ToHashSet();
        var owned = Player.PlayerCharacterInventoryList.FindAll(row => ids.Contains(row.UniqId));
        // Looks at levels 40 and 25 give 65, which reaches the rewards up to and including level
        // 65.
        var level = owned.Sum(row => row.Level);

        var levels = GamePassMasterAPI.GetDetailRewards(detail.GamePassDetailId, division);
        var reached = levels.FindAll(reward => reward.Level <= level && (IsPremium || reward.GamePassRewardType != PassTrack.Premium));
        // Recorded before the reward groups are read below, so that those can include them.
        GamePassAPI.RecordRewards(reached, isReceived: false, TimeUtility.NowSeconds);

        // The groups cover the whole division, including details still locked. Empty groups are
        // dropped from each list separately, so the same position in both needn't mean the same
        // detail.
        var divisionDetails = _details.FindAll(other => other.ReferenceDivisionIndex == division);
        var levelGroups = divisionDetails.Select(other => GamePassMasterAPI.GetDetailRewards(other.GamePassDetailId, division))
            .Where(group => group.Count > 0);
        var rewardGroups = divisionDetails.Select(other => GamePassAPI.FindRewards(other.GamePassDetailId, division))
            .Where(group => group.Count > 0);
        // A product that isn't loaded or not found leaves the price at 0.
        var product = DataContainers.Instance.Outgame.IapProductList?.Find(row => row.IapId == detail.IapId);
        return new(PassType: PassType, DetailId: detail.GamePassDetailId, HeaderBannerPath: detail.HeaderBannerPath, PageLevels: reached,
            DivisionLevelGroups: [.. levelGroups], DivisionRewardGroups: [.. rewardGroups],
            IapId: detail.IapId, PremiumPrice: product?.Price ?? 0,
            PassName: target?.CharacterCategory ?? "", TargetCharacterMasters: looks, TargetCharacters: owned, CurrentLevel: level,
            IsPremium: IsPremiumDetail(detail.GamePassDetailId));
    }

    /// <summary>Returns all looks of a courier, including those as one of a pair.</summary>
    static List<CharacterEntity> LooksOf(int characterId) =>
        [.. CharacterMasterAPI.GetCharacterEntities().Where(look => look.CharacterId == characterId || look.CharacterId1 == characterId)];
}
