using Shared.Audio;

namespace Ostra.InGame;

/// <summary>The sounds that the board makes itself; views make all others.</summary>
static class BoardSounds
{
    public static void PlaySwap(bool isValid) =>
        Play(SoundCatalogue.Group.Se.PieceMatch, isValid ? SoundCatalogue.Se.PieceMatch : SoundCatalogue.Se.PieceMatchNot);

    public static void PlayRails(bool hasReturned)
    {
        Play(SoundCatalogue.Group.Se.Pool1, SoundCatalogue.Se.GimmickRail);
        if (hasReturned) Later.Call(0.2f, static () => Play(SoundCatalogue.Group.Se.Pool2, SoundCatalogue.Se.PuzzleGimmickWarp));
    }

    /// <summary>Does nothing in simulated battles, which have no mixer.</summary>
    static void Play(string group, string path)
    {
        if (AudioMixerOperator.IsInit) AudioMixerOperator.Instance.PlayOneShot(group, path, bindOnScene: true);
    }
}
