using Ostra.Stores;

namespace Ostra.OutGame.Stage;

partial class StageDetailPopupBase
{
    StageRewardItemThumbView _commonRewardThumb1 = null!, _commonRewardThumb2 = null!, _firstRewardThumb = null!, _sRankRewardThumb = null!;
    Node _commonRewardThumb1Obj = null!, _commonRewardThumb2Obj = null!, _firstRewardThumbObj = null!, _sRankRewardThumbObj = null!;

    /// <summary>Shows the rewards. Those that are only given for some time come before those of every clear.</summary>
    void ShowRewards(IReadOnlyList<StageRewardDto> rewards)
    {
        Fill(_firstRewardThumb, _firstRewardThumbObj, Of(StageRewardKind.First).FirstOrDefault());
        Fill(_sRankRewardThumb, _sRankRewardThumbObj, Of(StageRewardKind.Rank).FirstOrDefault());
        var common = Of(StageRewardKind.Term).Where(CollectingStore.Instance.IsGiven).Concat(Of(StageRewardKind.Common)).Take(2).ToArray();
        Fill(_commonRewardThumb1, _commonRewardThumb1Obj, common.ElementAtOrDefault(0));
        Fill(_commonRewardThumb2, _commonRewardThumb2Obj, common.ElementAtOrDefault(1));

        IEnumerable<StageRewardDto> Of(StageRewardKind kind) => rewards.Where(reward => reward.RewardType == kind);

        static void Fill(StageRewardItemThumbView thumb, Node place, StageRewardDto? reward)
        {
            place.Active = reward is not null;
            if (reward is not null) thumb.Setup(reward);
        }
    }
}
