namespace Ostra.UI;

/// <summary>A keepsake with its level, limit breaks and stars.</summary>
public sealed class SupportThumbView : Component, IThumbnail
{
    Thumb _thumb = null!;
    Text _level = null!, _limitBreakCount = null!;
    RarityView _rarityView = null!;
    CommonButton _button = null!;

    public IButtonInput ButtonInput => _button;
    public CommonButton Button => _button;

    public void Setup(ThumbnailDto thumbnail)
    {
        _thumb.Setup(thumbnail.ItemType, thumbnail.ItemId, ThumbFrames.Of(thumbnail.ItemType, thumbnail.BackgroundRarity));
        if (thumbnail.Growth is not { } growth) return;
        _level.Value = TextFormat.Level(growth.Level);
        _limitBreakCount.Value = growth.LimitBreakCount > 0 ? $"+{growth.LimitBreakCount}" : "";
        _rarityView.SetRarity(growth.Rarity);
    }
}
