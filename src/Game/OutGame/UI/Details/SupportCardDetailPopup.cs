using Shared.Audio;

namespace Ostra.UI;

/// <summary>The details of a keepsake.</summary>
public sealed class SupportCardDetailPopup : OfferedDetailPopup<SupportCardDetailPopup>
{
    SupportCardStatusView _supportCardStatusView = null!;
    Image _supportCardThumb = null!, _supportCardFrame = null!;

    /// <param name="status">Null for a new card.</param>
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

/// <summary>Shows a large picture of an emblem.</summary>
public sealed class EmblemDetailPopup : ClosePopup
{
    Image _emblemThumb = null!;

    public void Setup(int emblemId)
    {
        PaintedName.ShowEmblem(_emblemThumb, emblemId);
        Setup(useDefaultButtonSE: true);
    }
}
