namespace Ostra.UI;

/// <summary>The square icon of anything that can be owned: its picture on a plate, in a frame that shows its rarity.</summary>
public class Thumb : Component
{
    protected Image _frame = null!, _baseImage = null!, _thumb = null!;
    protected Node _highLightAnimation = null!;

    public virtual void Setup(ItemType itemType, int itemId, ThumbFrame frame) =>
        ApplySprites(ResourceLoader.LoadItemThumbSprite(itemType, itemId), frame);

    /// <summary>Shows a courier in the costume that the player has chosen.</summary>
    public void SetupPlayerCharacter(int uniqId, ThumbFrame frame) =>
        ApplySprites(ResourceLoader.LoadCharacterCostumeThumb128(uniqId), frame);

    /// <summary>Shows a courier in the costume of this skin, for players' profiles.</summary>
    public void SetupProfileCharacter(int uniqId, int skinId, ThumbFrame frame) =>
        ApplySprites(ResourceLoader.LoadCharacterCostumeThumb128(uniqId, skinId), frame);
    public void SetupAnotherCostume(int costumeId, ThumbFrame frame) => ApplySprites(ResourceLoader.LoadCostumeItemThumb(costumeId), frame);

    /// <summary>Shows any picture, for prizes that are no items of the game.</summary>
    public void SetupPicture(Sprite? picture, ThumbFrame frame) => ApplySprites(picture, frame);

    /// <summary>Shows a silhouette for a courier or keepsake of this rarity that the player may choose later.</summary>
    public void SetupSilhouette(int rarity, ItemType itemType) =>
        ApplySprites(ResourceLoader.LoadTradeTicketThumbnail(rarity, itemType), (ThumbFrame)rarity);

    public void UpdateAlpha(float alpha)
    {
        foreach (var image in (ReadOnlySpan<Image>)[_frame, _baseImage, _thumb]) image.Color = image.Color.WithAlpha(alpha);
    }

    protected void ApplySprites(Sprite? icon, ThumbFrame frame)
    {
        if (frame == ThumbFrame.None) frame = ThumbFrame.Silver;
        _highLightAnimation.Active = frame is ThumbFrame.Rainbow or ThumbFrame.Purple or ThumbFrame.Red;
        _frame.Sprite = ResourceLoader.LoadThumbFrameSprite(frame);
        _baseImage.Sprite = ResourceLoader.LoadThumbBaseSprite(frame);
        _thumb.Sprite = icon;
    }
}
