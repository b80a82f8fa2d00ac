namespace Ostra.OutGame.Stage;

/// <summary>What a stage gives, marked if it is for the first clear or for the highest rank.</summary>
public sealed class StageRewardItemThumbView : ItemThumbView
{
    Node _rankSReward = null!, _firstReward = null!;
    Text _valueText = null!;

    public void Setup(StageRewardDto reward)
    {
        var item = reward.ItemDto;
        Setup(item.Type, item.Id, ThumbFrames.Of(item.Type, reward.Rarity));
        _valueText.Value = $"x{item.Amount:N0}";
        _valueText.Node.Active = item.Amount > 1;
        _rankSReward.Active = reward.RewardType == StageRewardKind.Rank;
        _firstReward.Active = reward.RewardType == StageRewardKind.First;
    }
}
