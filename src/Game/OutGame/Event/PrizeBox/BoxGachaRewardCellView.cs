namespace Ostra.OutGame.Event;

/// <summary>One prize of a box.</summary>
public sealed class BoxGachaRewardCellView : Component
{
    RewardItemThumbView _thumbView = null!;
    Text _name = null!, _quantityCount = null!, _remainCount = null!;
    Node _soldOut = null!;

    /// <param name="left">The number that is left; null if the box isn't the current one.</param>
    public void Setup(BoxPatternEntity prize, int? left)
    {
        var type = (ItemType)prize.ItemType;
        _thumbView.Setup(RewardLookup.BuildDisplayRecord(type, prize.ItemId), prize.ItemVal);
        _name.Value = RewardLookup.GetName(type, prize.ItemId);
        _quantityCount.Node.Active = left is null;
        _remainCount.Node.Active = left > 0;
        _soldOut.Active = left == 0;
        _quantityCount.Value = $"x{prize.ItemAmount:N0}";
        _remainCount.Value = $"{left}/{prize.ItemAmount}";
    }
}
