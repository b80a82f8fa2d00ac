using Shared.Audio;

namespace Ostra.InGame;

/// <summary>This part: the sounds that belong to the rules themselves; views make all others.</summary>
public sealed partial class BoardModel
{
    static void PlaySwapSound(bool isValid) =>
        PlaySound(SoundCatalogue.Group.Se.PieceMatch, isValid ? SoundCatalogue.Se.PieceMatch : SoundCatalogue.Se.PieceMatchNot);

    static void PlayRailSound(bool hasReturned)
    {
        PlaySound(SoundCatalogue.Group.Se.Pool1, SoundCatalogue.Se.GimmickRail);
        if (hasReturned) Later.Call(0.2f, static () => PlaySound(SoundCatalogue.Group.Se.Pool2, SoundCatalogue.Se.PuzzleGimmickWarp));
    }

    /// <summary>Does nothing in simulated battles, which have no mixer.</summary>
    static void PlaySound(string group, string path)
    {
        if (AudioMixerOperator.IsInit) AudioMixerOperator.Instance.PlayOneShot(group, path, bindOnScene: true);
    }
}
