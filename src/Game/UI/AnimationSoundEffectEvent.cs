using Shared.Audio;

namespace Ostra.UI;

/// <summary>Plays the sounds of animation clips, which call its methods.</summary>
public sealed class AnimationSoundEffectEvent : Component
{
    /// <summary>The channels for these sounds: one for each that can be heard at the same time.</summary>
    public static readonly string[] Channels =
    [
        SoundCatalogue.Group.Se.Gacha1, SoundCatalogue.Group.Se.Gacha2, SoundCatalogue.Group.Se.Gacha3, SoundCatalogue.Group.Se.Gacha4,
        SoundCatalogue.Group.Se.Gacha5,
        SoundCatalogue.Group.Se.Gacha6, SoundCatalogue.Group.Se.Gacha7, SoundCatalogue.Group.Se.Gacha8, SoundCatalogue.Group.Se.Gacha9,
        SoundCatalogue.Group.Se.Gacha10,
    ];

    readonly Subject<Unit> _onPlayClearSE = new();

    /// <summary>
    /// Emits when a clip asks for the sound of a cleared stage. The screen that owns the clip plays it, as the sound depends on the rank.
    /// </summary>
    public Observable<Unit> OnPlayClearSE => _onPlayClearSE;

    public void PlayClearSE() => _onPlayClearSE.OnNext(Unit.Default);
    public void PlaySE(string seName) => PlayOnFreeChannel(SoundCatalogue.Se.Root + seName);

    /// <summary>Plays a sound on a free channel. If all ten are busy, it is dropped: nobody would hear it.</summary>
    public static void PlayOnFreeChannel(string path)
    {
        var audio = AudioMixerOperator.Instance;
        if (Array.Find(Channels, channel => !audio.IsPlaying(channel)) is { } free) audio.PlayOneShot(free, path, false);
    }
}
