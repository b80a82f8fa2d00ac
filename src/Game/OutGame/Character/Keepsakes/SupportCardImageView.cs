/*
 * Reloads the sprites whenever the store delivers a card. The framed picture and the full one
 * share a sprite chosen by card id, while the frame depends on the rarity.
 */
using Ostra.Stores;

namespace Ostra.OutGame.Character;

/// <summary>The picture of a keepsake, in its frame and in full.</summary>
public sealed class SupportCardImageView : SimpleViewBase
{
    Image _supportCardThumb = null!, _supportCardFullImage = null!, _supportCardFrame = null!;

    public override void Setup() => SupportCardDetailStore.Instance.CardIdAndRarity.Subscribe(card =>
    {
        _supportCardThumb.Sprite = _supportCardFullImage.Sprite = ResourceLoader.LoadSupportCardImage(card.CardId);
        _supportCardFrame.Sprite = ResourceLoader.LoadSupportCardFrame((int)card.Rarity);
    }).AddTo(this);
}
