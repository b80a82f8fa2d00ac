using Shared.Audio;

namespace Ostra.InGame.View;

/// <summary>The battle's one-shots. Events put their own sounds in the place of some.</summary>
static class BattleSound
{
    public static void Play(string group, string path) => AudioMixerOperator.Instance.PlayOneShot(group, path, false);

    /// <param name="own">The event's name for the sound; "0" and nothing mean that it has none.</param>
    public static void Play(string group, string path, string? own) =>
        Play(group, own is null or "" or "0" ? path : SoundCatalogue.Se.Root + own);

    /// <summary>A result has its own sounds: skills that are left on the board hum no more.</summary>
    public static void StopMusic()
    {
        foreach (var group in (ReadOnlySpan<string>)["BGM", "BGM_BGS1", "BGM_BGS2"]) AudioMixerOperator.Instance.Stop(group);
    }
}
