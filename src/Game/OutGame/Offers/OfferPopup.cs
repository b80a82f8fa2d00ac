using Ostra.Stores;
using Ostra.UI;
using Shared.Audio;

namespace Ostra.OutGame.Offers;

/// <summary>A poster with a courier and a painted title. It takes no taps before it hangs still.</summary>
public abstract class OfferPopup : BasePopup
{
    /// <summary>Posters in the order of the colours; the first one is for offers without a courier of their own.</summary>
    Sprite[] _posters = [];
    Image _poster = null!, _realCharaImage = null!, _realCharaShadowImages = null!, _title = null!;
    /// <summary>Who praises what is nobody's own.</summary>
    int _generalChara = 5;
    protected CommonButton _closeButton = null!;

    public override IButtonInput? YesButtonInput => null;
    public override IButtonInput CloseButtonInput => _closeButton;
    protected bool IsInputEnabled { get; set; }

    protected void Hang(string title, int courier, PieceColor color, string voice)
    {
        _title.Sprite = ResourceLoader.LoadSpriteByPath(title);
        _poster.Sprite = _posters[courier > 0 && (int)color < _posters.Length ? (int)color : 0];
        _realCharaImage.Sprite = _realCharaShadowImages.Sprite = ResourceLoader.LoadCharacterRealSprite(courier > 0 ? courier : _generalChara, look: false);
        _closeButton.OnClickDefendChattering.Where(_ => IsInputEnabled).Subscribe(_ => Hide()).AddTo(this);
        OnShowAnimeEnd.Take(1).Subscribe(_ => IsInputEnabled = true).AddTo(this);
        AudioMixerOperator.Instance.PlayOneShot("VOICE_1", "Audio/Voice/" + voice, false);
        // Its own key closes it, and only later.
        Setup(useDefaultButtonSE: false);
    }
}
