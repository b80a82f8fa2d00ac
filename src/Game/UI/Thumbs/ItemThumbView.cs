namespace Ostra.UI;

/// <summary>The thumbnail of one thing. A long tap tells more about it.</summary>
public class ItemThumbView : Component
{
    protected Thumb _thumb = null!;
    protected CommonButton? _itemDetailButton;

    public ItemType ItemType { get; private set; }
    public int ItemId { get; private set; }
    public ThumbFrame Frame { get; private set; }

    /// <summary>Replaces the usual details on a long tap.</summary>
    public Action? Detail { get; set; }

    public void Setup(ItemType itemType, int itemId, ThumbFrame frame)
    {
        ItemType = itemType;
        ItemId = itemId;
        Frame = frame;
        _thumb.Setup(itemType, itemId, frame);
    }

    protected override void OnCreate() => _itemDetailButton?.OnTapLong.Subscribe(_ =>
    {
        if (Detail is not null) Detail();
        else ItemDetails.Show(ItemType, ItemId, Frame, _thumb);
    }).AddTo(this);
}

/// <summary>One reward with its amount.</summary>
public class RewardItemThumbView : ItemThumbView
{
    protected Text _valueText = null!;

    public void Setup(ThumbnailDto reward, int amount)
    {
        Setup(reward.ItemType, reward.ItemId, ThumbFrames.Of(reward.ItemType, reward.BackgroundRarity));
        _valueText.Node.Active = amount > 1;
        _valueText.Value = $"x{amount:N0}";
    }
}

/// <summary>The thumbnail of a kind of item, not of a certain one.</summary>
public sealed class SelectItemThumbView : ItemThumbView
{
    public void Setup(ItemType itemType) => Setup(itemType, 1, ThumbFrames.Of(itemType));
}
