/*
 * Defines how any view takes a thumbnail record, and implements it for the list of past draws.
 * Unlike CharaThumbView, InventoryThumbView handles items of different types, so Setup decides by
 * ItemType which decorations apply. Taps are passed on as an observable, and the list's own code
 * decides what they do.
 */
namespace Ostra.UI;

/// <summary>A view that can show any thumbnail record.</summary>
public interface IThumbnail
{
    void Setup(ThumbnailDto thumbnail);
}

/// <summary>The thumbnail of something that the player has drawn, in the list of past draws.</summary>
public sealed class InventoryThumbView : Component, IThumbnail
{
    Thumb _thumb = null!;
    Image _pieceColor = null!;
    RarityView _rarityView = null!;
    Box? _eventBonusRectTransform;
    Text? _eventBonusValue;
    CommonButton _button = null!;

    public Observable<Unit> OnClickDefendChattering => _button.OnClickDefendChattering;

    public void Setup(ThumbnailDto thumbnail)
    {
        _thumb.Setup(thumbnail.ItemType, thumbnail.ItemId, ThumbFrames.Of(thumbnail.ItemType, thumbnail.BackgroundRarity));
        _pieceColor.Node.Active = thumbnail.ItemType == ItemType.Character;
        // The piece colour is loaded for couriers only, as its image is hidden for other items.
        if (thumbnail.ItemType == ItemType.Character)
            _pieceColor.Sprite = ResourceLoader.LoadPieceColourThumbnail((int)(thumbnail.RarityInfo?.PieceColor ?? 0));
        // Costumes get no stars, even if they have a rarity. Other items without RarityInfo get
        // none either.
        _rarityView.SetRarity(thumbnail.ItemType == ItemType.AnotherCostume ? 0 : thumbnail.RarityInfo?.Rarity ?? 0);
        if (thumbnail.Growth is not { } growth || _eventBonusRectTransform is null || _eventBonusValue is null) return;
        _eventBonusRectTransform.Node.Active = growth.ExtraCount > 0;
        _eventBonusValue.Value = TextFormat.Percent($"+{growth.ExtraCount}");
    }
}
