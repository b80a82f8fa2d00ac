using Shared.Audio;

namespace Ostra.InGame.View;

/// <summary>The tuned motorcycle rides through and leaves its gifts. A tap makes it hurry.</summary>
public sealed class SkillDeckCutInView : ScreenEffectView
{
    const float SkipSpeed = 5;

    CommonButton _button = null!;

    public override async Task Show()
    {
        _button.SetSeEnabled(false);
        _button.OnClickOnce.Subscribe(_ => _animation.Speed = SkipSpeed).AddTo(this);
        BattleSound.Play("SE", SoundCatalogue.Se.PuzzleSkillDeckEffect);
        await base.Show();
        Node.Destroy();
    }
}
