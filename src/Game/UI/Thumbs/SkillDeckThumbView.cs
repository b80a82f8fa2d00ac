namespace Ostra.UI;

/// <summary>A motorcycle part with its level and stars.</summary>
public sealed class SkillDeckThumbView : Component, IThumbnail
{
    Thumb _thumb = null!;
    Text _level = null!;
    RarityView _rarityView = null!;
    CommonButton _button = null!;
    Node _mask = null!;

    public CommonButton Button => _button;

    public void Setup(ThumbnailDto thumbnail)
    {
        _thumb.Setup(thumbnail.ItemType, thumbnail.ItemId, ThumbFrames.Of(thumbnail.ItemType, thumbnail.BackgroundRarity));
        _level.Value = $"Lv.{thumbnail.Growth?.Level ?? 0}";
        _rarityView.SetRarity(thumbnail.Growth?.Rarity ?? 0);
        _mask.Active = false;
    }

    public void SetButtonEnabled(bool isEnabled) => _button.SetEnabled(isEnabled);
}

/// <summary>A motorcycle part to pick: marked when the player is fond of it, or when it can be improved.</summary>
public sealed class SelectSkillDeckThumbnailView : Component
{
    SkillDeckThumbView _skillDeckThumb = null!;
    Node _favoriteIcon = null!, _notiIcon = null!, _equippedIcon = null!, _newIcon = null!;

    public CommonButton Button => _skillDeckThumb.Button;

    /// <summary>In the list: also whether it is on the bike, or new.</summary>
    public void Setup(SkillDeckPartCellData data)
    {
        Show(data, data.Part.IsFavorite, canImprove: false);
        (_equippedIcon.Active, _newIcon.Active) = (data.Part.IsEquipped, data.Part.IsNew && !data.Part.IsFavorite);
    }

    /// <param name="ostraCoin">What the player could pay for the next level, like <paramref name="partsExpUp"/>.</param>
    public void Setup(SkillDeckPartCellData data, int ostraCoin, int partsExpUp) => Show(data, isFavorite: false, data.Part.CanLevelUp(ostraCoin, partsExpUp));

    void Show(SkillDeckPartCellData data, bool isFavorite, bool canImprove)
    {
        _skillDeckThumb.Setup(data.Thumbnail);
        _skillDeckThumb.SetButtonEnabled(true);
        (_favoriteIcon.Active, _notiIcon.Active) = (isFavorite, canImprove);
    }
}
