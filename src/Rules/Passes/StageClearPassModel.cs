/*
 * Combines the master data with the player's records to tell, for one country or for all, whether
 * passes are new, premium or have rewards to receive. The constructor first adds missing records;
 * the properties then work out their answer on each access, so changes to the records show at
 * once. A reward can be received if its track is available, it has an unreceived record and the
 * boss of its map is beaten.
 */
namespace Ostra;

/// <summary>A pass that rewards clearing maps. Each country has its own passes.</summary>
public sealed class StageClearPassModel : GamePassModel
{
    public StageClearPassModel(int gamePassId)
    {
        Id = gamePassId;
        // Takes all passes, open or not, so that every one of them has a record before the state
        // is read.
        var passes = StageClearPassMasterAPI.GetPasses();
        StageClearPassAPI.AddMissingPasses(passes);
        StageClearPassAPI.AddMissingRewards(StageClearPassMasterAPI.GetRewardsOfPass([.. passes.Select(pass => pass.StageClearPassId)]));
    }

    public int Id { get; }
    public RewardRoute Route => RewardRoute.StageClearPassReward;
    public RewardSource Source => RewardSource.StageClearPassReward;

    /// <summary>
    /// One premium pass in any country is enough; IsPremiumIn answers for a single country.
    /// </summary>
    public bool IsPremium => StageClearPassAPI.GetPasses().Any(row => row.IsPremium);
    public bool IsNew => Countries.Any(IsNewIn);
    public bool HasReceivableReward => Countries.Any(HasReceivableRewardIn);
    /// <summary>
    /// False without records, since All would be true for an empty list.
    /// </summary>
    public bool IsAllReceived => StageClearPassAPI.GetRewards() is { Count: > 0 } rows && rows.All(row => row.IsReceived);
    /// <summary>
    /// This pass has no page of the shared view type, so callers must expect null.
    /// </summary>
    public IGamePassViewDto? FindDetail(int detailId) => null;

    public bool IsPremiumIn(CountryType country) => PassesOf(country).Exists(row => row.IsPremium);

    /// <summary>Whether the country has a pass that is new to the player. False until the player has been to the country.</summary>
    public bool IsNewIn(CountryType country) =>
        StatusMapAPI.IsOpened(country) && PassesOf(country).Exists(row => row.IsNew);

    public bool HasReceivableRewardIn(CountryType country)
    {
        // The premium track is bought for each pass, so a country can have passes with and without
        // it.
        var premium = PassesOf(country).Where(row => row.IsPremium).Select(row => row.StageClearPassId).ToHashSet();
        return RewardsOf(country).Exists(IsReceivable);

        bool IsReceivable(StageClearPassRewardEntity reward)
        {
            if (reward.StageClearPassRewardType == PassTrack.Premium && !premium.Contains(reward.StageClearPassId)) return false;
            // Also rejects a reward without a record, because the pattern doesn't match null.
            if (StageClearPassAPI.GetReward(reward.StageClearPassRewardId) is not { IsReceived: false }) return false;
            return IsMapCleared(country, reward.MapId);
        }
    }

    public bool IsAllReceivedIn(CountryType country)
    {
        // Covers both tracks, so the result stays false while premium rewards are unreceived, even
        // if that track wasn't bought.
        var rewards = StageClearPassAPI.GetRewardsOf([.. RewardsOf(country).Select(reward => reward.StageClearPassRewardId)]);
        return rewards.Count > 0 && rewards.TrueForAll(row => row.IsReceived);
    }

    /// <summary>
    /// A country with several passes is listed once.
    /// </summary>
    static IEnumerable<CountryType> Countries => StageClearPassMasterAPI.GetPasses().Select(pass => (CountryType)pass.CountryId).Distinct();

    /// <summary>
    /// Passes without a player record are left out.
    /// </summary>
    static List<PlayerStageClearPassRecord> PassesOf(CountryType country) =>
        [.. StageClearPassMasterAPI.GetPassesOfCountry(country)
            .Select(pass => StageClearPassAPI.GetPass(pass.StageClearPassId)).OfType<PlayerStageClearPassRecord>()];

    static List<StageClearPassRewardEntity> RewardsOf(CountryType country) =>
        StageClearPassMasterAPI.GetRewardsOfPass([.. StageClearPassMasterAPI.GetPassesOfCountry(country).Select(pass => pass.StageClearPassId)]);

    // A map counts as cleared when its boss is beaten.
    static bool IsMapCleared(CountryType country, int mapId)
    {
        // The lap is worked out from the map id, and only that lap's stages in the country are
        // searched.
        var boss = MapMasterAPI.GetStages(MapMasterAPI.LapOfMapId(mapId), country)
            .FirstOrDefault(node => node.MapId == mapId && node.NodeType == (int)NodeKind.Boss);
        // A map without a boss stage never counts as cleared.
        if (boss is null) return false;
        var stages = StageAPI.GetStages(MapMasterAPI.LapOfStageId(boss.StageId), country);
        // The boss needs a stage record of the player with at least one clear; a record with
        // ClearCount 0 isn't enough.
        return stages.Exists(stage => stage.StageId == boss.StageId && stage.ClearCount > 0);
    }
}
