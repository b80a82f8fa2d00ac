/*
 * Plays a voice clip once, in the mixer's voice group.
 */
using Shared.Audio;

namespace Ostra.Nuts.InGame.SortPuzzle.View;

static class NutsVoice
{
    public static void Say(string path) => AudioMixerOperator.Instance.PlayOneShot(SoundCatalogue.Group.Voice.Root, path, false);
}
