/*
 * Shows the player's current level pass as a game pass. Building a model can write to the store:
 * it starts the first pass if there is none, and the next one if the current pass is finished. The
 * pass is chosen only in the constructor, so a model keeps it even after its last reward is
 * received.
 */
namespace Ostra;

/// <summary>A pass that rewards the player's level. When all rewards have been received, the next pass begins.</summary>
public sealed class UserLevelPassModel : GamePassModel
{
    readonly PlayerUserLevelPassRecord _pass;

    public UserLevelPassModel(int gamePassId)
    {
        Id = gamePassId;
        _pass = UserLevelPassAPI.GetCurrent();
        // Moves on by one pass at most. After the last pass nothing is added, and the finished one
        // is read again.
        if (!IsAllReceived) return;
        UserLevelPassAPI.StartNextPass();
        _pass = UserLevelPassAPI.GetCurrent();
    }

    public int Id { get; }
    public RewardRoute Route => RewardRoute.UserLevelPassReward;
    public RewardSource Source => RewardSource.UserLevelPassReward;
    public bool IsPremium => _pass.IsPremium;
    public bool IsNew => UserLevelPassAPI.HasNew();
    public IGamePassViewDto? Detail { get; set; }

    public bool HasReceivableReward
    {
        get
        {
            var level = Player.PlayerStatus?.Level ?? 1;
            return UserLevelPassMasterAPI.GetRewardsOfPass(_pass.UserLevelPassId).Exists(IsReceivable);

            bool IsReceivable(UserLevelPassRewardEntity reward)
            {
                if (reward.Level > level) return false;
                if (reward.UserLevelPassRewardType == PassTrack.Premium && !IsPremium) return false;
                // A reward without a record of the player counts as not received.
                return UserLevelPassAPI.GetReward(reward.UserLevelPassRewardId) is not { IsReceived: true };
            }
        }
    }

    /// <summary>
    /// A pass with no reward rows counts as finished, as 0 equals 0.
    /// </summary>
    public bool IsAllReceived =>
        UserLevelPassAPI.GetRewardsByPassId(_pass.UserLevelPassId).Count(row => row.IsReceived)
        == UserLevelPassMasterAPI.GetRewardsOfPass(_pass.UserLevelPassId).Count;

    public IGamePassViewDto? FindDetail(int detailId) => Detail?.DetailId == detailId ? Detail : null;
}
