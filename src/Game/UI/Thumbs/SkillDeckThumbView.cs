namespace Ostra.UI;

/// <summary>A motorcycle part with its level and stars, or another item from the same gacha.</summary>
public sealed class SkillDeckThumbView : Component, IThumbnail
{
    Thumb _thumb = null!;
    Text _level = null!;
    RarityView _rarityView = null!;
    CommonButton _button = null!;
    Node _levelTag = null!, _mask = null!;

    public CommonButton Button => _button;
    public void HideLevel() => _levelTag.Active = false;

    public void Setup(ThumbnailDto thumbnail)
    {
        _thumb.Setup(thumbnail.ItemType, thumbnail.ItemId, ThumbFrames.Of(thumbnail.ItemType, thumbnail.BackgroundRarity));
        // Other items have neither.
        _levelTag.Active = _rarityView.Node.Active = thumbnail.Growth is not null;
        _level.Value = TextFormat.Level(thumbnail.Growth?.Level ?? 0);
        _rarityView.SetRarity(thumbnail.Growth?.Rarity ?? 0);
        _mask.Active = false;
    }

    public void SetButtonEnabled(bool isEnabled) => _button.SetEnabled(isEnabled);
}

/// <summary>A motorcycle part to pick, with marks for favourites and for parts that can be improved.</summary>
public sealed class SelectSkillDeckThumbnailView : Component
{
    SkillDeckThumbView _skillDeckThumb = null!;
    Node _favoriteIcon = null!, _notiIcon = null!, _equippedIcon = null!, _newIcon = null!;

    public CommonButton Button => _skillDeckThumb.Button;

    /// <summary>Sets up a part in the list, where it also shows whether it is mounted or new.</summary>
    public void Setup(SkillDeckPartCellData data)
    {
        Show(data, data.Part.IsFavorite, canImprove: false);
        _equippedIcon.Active = data.Part.IsEquipped;
        _newIcon.Active = data.Part.IsNew && !data.Part.IsFavorite;
        // There is only room for one of the two.
        if (_newIcon.Active) _skillDeckThumb.HideLevel();
    }

    /// <param name="ostraCoin">The player's coins, which decide whether the part can be improved.</param>
    /// <param name="partsExpUp">The player's upgrade items, which decide it, too.</param>
    public void Setup(SkillDeckPartCellData data, int ostraCoin, int partsExpUp) =>
        Show(data, isFavorite: false, data.Part.CanLevelUp(ostraCoin, partsExpUp));

    void Show(SkillDeckPartCellData data, bool isFavorite, bool canImprove)
    {
        _skillDeckThumb.Setup(data.Thumbnail);
        _skillDeckThumb.SetButtonEnabled(true);
        _favoriteIcon.Active = isFavorite;
        _notiIcon.Active = canImprove;
    }
}
