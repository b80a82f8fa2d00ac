/*
 * Shows a courier's thumbnail with its status around it. The Setup variants differ in how the
 * Thumb loads the picture; those for a courier with growth then share SetupStatus, while the
 * others hide the level and show less. Apart from the variant that shows only the picture, each of
 * them clears the mask, so SetMask has to be called after them.
 */
namespace Ostra.UI;

/// <summary>A courier in a list or team: colour, level, limit breaks and stars around the picture.</summary>
public sealed class CharaThumbView : Component, IThumbnail
{
    Thumb _thumb = null!;
    Image _pieceColor = null!;
    Text _level = null!, _limitBreakCount = null!;
    RarityView _rarityView = null!;
    CommonButton _button = null!;
    Node _mask = null!;
    /// <summary>The plate behind the level, which is hidden together with it.</summary>
    Node? _levelTag;
    Box? _eventBonusRectTransform;
    Text? _eventBonusValue;

    public IButtonInput ButtonInput => _button;
    public CommonButton Button => _button;

    public void Setup(ThumbnailDto thumbnail)
    {
        _thumb.Setup(thumbnail.ItemType, thumbnail.ItemId, FrameOf(thumbnail));
        SetupStatus(thumbnail);
    }

    public void SetupPlayerCharacter(ThumbnailDto thumbnail)
    {
        _thumb.SetupPlayerCharacter(thumbnail.ItemId, FrameOf(thumbnail));
        SetupStatus(thumbnail);
    }

    public void SetupProfileCharacter(ThumbnailDto thumbnail, int skinId)
    {
        _thumb.SetupProfileCharacter(thumbnail.ItemId, skinId, FrameOf(thumbnail));
        SetupStatus(thumbnail);
    }

    /// <summary>Shows only the picture.</summary>
    public void Setup(ItemType itemType, int uniqId, int skinId, int rarity)
    {
        _thumb.SetupProfileCharacter(uniqId, skinId, ThumbFrames.Of(itemType, rarity));
        _pieceColor.Node.Active = _limitBreakCount.Node.Active = _rarityView.Node.Active = false;
        ShowLevel(false);
    }

    /// <summary>Shows a courier on offer: no level, even if the player has this courier already.</summary>
    public void SetupNoneLevel(ThumbnailDto thumbnail)
    {
        // Colour and stars come from RarityInfo here, not from Growth. Without it, the colour
        // falls back to 0 and no star is lit.
        _thumb.Setup(thumbnail.ItemType, thumbnail.ItemId, FrameOf(thumbnail));
        _pieceColor.Sprite = ResourceLoader.LoadPieceColourThumbnail((int)(thumbnail.RarityInfo?.PieceColor ?? 0));
        _rarityView.SetRarity(thumbnail.RarityInfo?.Rarity ?? 0);
        _mask.Active = _limitBreakCount.Node.Active = false;
        ShowLevel(false);
    }

    public void SetMask(bool isMasked) => _mask.Active = isMasked;
    public void SetButtonEnabled(bool isEnabled) => _button.SetEnabled(isEnabled);

    /// <summary>
    /// Templates without a plate have only the level text, so that is switched instead.
    /// </summary>
    void ShowLevel(bool isShown) => (_levelTag ?? _level.Node).Active = isShown;

    /// <summary>
    /// The frame follows BackgroundRarity, which is separate from the rarity that lights the stars.
    /// </summary>
    static ThumbFrame FrameOf(ThumbnailDto thumbnail) => ThumbFrames.Of(thumbnail.ItemType, thumbnail.BackgroundRarity);

    void SetupStatus(ThumbnailDto thumbnail)
    {
        _mask.Active = false;
        // Without growth, only the mask is reset, and the steps below are skipped.
        if (thumbnail.Growth is not { } growth) return;
        _pieceColor.Sprite = ResourceLoader.LoadPieceColourThumbnail((int)growth.PieceColor);
        ShowLevel(true);
        _level.Value = TextFormat.Level(growth.Level);
        // A courier without limit breaks shows no count, rather than "+0".
        _limitBreakCount.Node.Active = growth.LimitBreakCount > 0;
        _limitBreakCount.Value = $"+{growth.LimitBreakCount}";
        _rarityView.SetRarity(growth.Rarity);
        // The bonus is optional in the template, and both of its parts are needed. An ExtraCount
        // of 20 is passed on as "+20" to be formatted as a percentage, and 0 hides the box.
        if (_eventBonusRectTransform is null || _eventBonusValue is null) return;
        _eventBonusRectTransform.Node.Active = growth.ExtraCount > 0;
        _eventBonusValue.Value = TextFormat.Percent($"+{growth.ExtraCount}");
    }
}
