using Shared.Audio;

namespace Ostra.InGame.View;

/// <summary>Praises a long chain when it ends.</summary>
public sealed class FullScreenEffectComboResultView : FullScreenEffectView
{
    string _clipName = "", _soundPath = "";

    public void Setup(int count) => (_clipName, _soundPath) = count switch
    {
        < 3 => ("", ""),
        < 5 => ("Good", SoundCatalogue.Se.PuzzleGood),
        < 7 => ("Great", SoundCatalogue.Se.PuzzleGreat),
        _ => ("Excellent", SoundCatalogue.Se.PuzzleExcellent),
    };

    public override Task Show()
    {
        _simpleAnimation.Stop();
        if (_clipName.Length == 0) return Task.CompletedTask;
        BattleSound.Play(SoundCatalogue.Group.Voice.Voice1, _soundPath);
        return PlayToTheEnd(_clipName);
    }

    public override Task Hide() => Task.CompletedTask;
}
