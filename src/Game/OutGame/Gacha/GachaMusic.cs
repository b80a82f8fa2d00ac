using Shared.Audio;

namespace Ostra.OutGame.Gacha;

/// <summary>The music for draws. It continues from the video to the result.</summary>
static class GachaMusic
{
    const string Group = SoundCatalogue.Group.Bgm.Root;

    /// <summary>Plays the music from its beginning.</summary>
    public static void Start()
    {
        AudioMixerOperator.Instance.Stop(Group);
        Play();
    }

    public static void PlayIfSilent()
    {
        if (!AudioMixerOperator.Instance.IsPlaying(Group)) Play();
    }

    static void Play() => AudioMixerOperator.Instance.Play(Group, SoundCatalogue.Bgm.Gacha, isLoop: true, bindOnScene: false);
}
