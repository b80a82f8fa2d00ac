using Shared.Audio;

namespace Ostra.InGame.View;

/// <summary>Plays the sound effects of a battle. Events can replace some of them.</summary>
static class BattleSound
{
    public static void Play(string group, string path) => AudioMixerOperator.Instance.PlayOneShot(group, path, false);

    /// <param name="own">The event's name for the sound. If it is null, empty or "0", the event has none.</param>
    public static void Play(string group, string path, string? own) =>
        Play(group, own is null or "" or "0" ? path : SoundCatalogue.Se.Root + own);

    /// <summary>Stops the music and the ambient sounds of the board, as victory and defeat have their own music or sounds.</summary>
    public static void StopMusic()
    {
        foreach (var group in (ReadOnlySpan<string>)[SoundCatalogue.Group.Bgm.Root, SoundCatalogue.Group.Bgm.Bgs1, SoundCatalogue.Group.Bgm.Bgs2])
            AudioMixerOperator.Instance.Stop(group);
    }
}
