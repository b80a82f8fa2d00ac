using System.Globalization;

namespace Ostra.UI.Ads;

/// <summary>A film on the whole screen, with the seconds that are left. It may be closed before its end.</summary>
public sealed class RewardFilmView : Component
{
    VideoPlayer _player = null!;
    RawImage _screen = null!;
    Text _remaining = null!;
    CommonButton _closeButton = null!;

    public Observable<Unit> Ended => _player.RoundEnded;
    public Observable<Unit> Closed => _closeButton.OnClickOnce;

    public void Play(VideoClip film)
    {
        _player.Clip = film;
        // The film has its own channel, as those of the game are muted meanwhile.
        _player.Channel = new() { Volume = OptionAPI.GetBgmVolume() };
        _player.Prepare();
        _screen.Texture = _player.Texture;
        _player.Play();
    }

    protected override void OnUpdate() =>
        _remaining.Value = MathF.Ceiling(_player.Length - _player.Time).ToString(CultureInfo.InvariantCulture);
}
