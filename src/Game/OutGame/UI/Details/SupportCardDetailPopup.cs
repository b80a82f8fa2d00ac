using Shared.Audio;

namespace Ostra.UI;

/// <summary>A keepsake from close up.</summary>
public sealed class SupportCardDetailPopup : OfferedDetailPopup<SupportCardDetailPopup>
{
    SupportCardStatusView _supportCardStatusView = null!;
    Image _supportCardThumb = null!, _supportCardFrame = null!;

    /// <param name="status">None for a card as it is when it is new.</param>
    public void Setup(int cardId, SupportCardStatusDto? status = null)
    {
        _closeButton.Setup("", SoundCatalogue.Se.Close);
        if ((status ?? SupportCardAPI.BuildDetail(cardId, 0, 0)) is { } shown)
        {
            _supportCardStatusView.Setup(shown);
            _supportCardFrame.Sprite = ResourceLoader.LoadSupportCardFrame((int)shown.Rarity);
        }
        _supportCardThumb.Sprite = ResourceLoader.LoadSupportCardImage(cardId);
        Setup(useDefaultButtonSE: true);
    }
}

/// <summary>An emblem from close up.</summary>
public sealed class EmblemDetailPopup : ClosePopup
{
    Image _emblemThumb = null!;

    public void Setup(int emblemId)
    {
        PaintedName.ShowEmblem(_emblemThumb, emblemId);
        Setup(useDefaultButtonSE: true);
    }
}
