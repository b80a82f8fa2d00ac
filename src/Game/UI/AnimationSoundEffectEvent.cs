using Shared.Audio;

namespace Ostra.UI;

/// <summary>Clips call it for their sounds.</summary>
public sealed class AnimationSoundEffectEvent : Component
{
    /// <summary>So that so many sounds can be heard at once.</summary>
    public static readonly string[] Channels =
    [
        SoundCatalogue.Group.Se.Gacha1, SoundCatalogue.Group.Se.Gacha2, SoundCatalogue.Group.Se.Gacha3, SoundCatalogue.Group.Se.Gacha4,
        SoundCatalogue.Group.Se.Gacha5,
        SoundCatalogue.Group.Se.Gacha6, SoundCatalogue.Group.Se.Gacha7, SoundCatalogue.Group.Se.Gacha8, SoundCatalogue.Group.Se.Gacha9,
        SoundCatalogue.Group.Se.Gacha10,
    ];

    readonly Subject<Unit> _onPlayClearSE = new();

    /// <summary>The screen that owns the clip knows which sound the clear has.</summary>
    public Observable<Unit> OnPlayClearSE => _onPlayClearSE;

    public void PlayClearSE() => _onPlayClearSE.OnNext(Unit.Default);
    public void PlaySE(string seName) => PlayOnFreeChannel(SoundCatalogue.Se.Root + seName);

    /// <summary>With ten sounds going on, one more wouldn't be heard.</summary>
    public static void PlayOnFreeChannel(string path)
    {
        var audio = AudioMixerOperator.Instance;
        if (Array.Find(Channels, channel => !audio.IsPlaying(channel)) is { } free) audio.PlayOneShot(free, path, false);
    }
}
