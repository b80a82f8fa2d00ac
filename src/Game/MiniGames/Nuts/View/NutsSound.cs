/*
 * Plays a sound once by its path: Play in the effects group, Say in the voice group.
 */
using Shared.Audio;

namespace Ostra.Nuts.InGame.SortPuzzle.View;

static class NutsSound
{
    public static void Play(string path) => AudioMixerOperator.Instance.PlayOneShot(SoundCatalogue.Group.Se.Root, path, false);

    public static void Say(string path) => AudioMixerOperator.Instance.PlayOneShot(SoundCatalogue.Group.Voice.Root, path, false);
}
