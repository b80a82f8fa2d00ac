using Shared.Audio;

namespace Ostra.InGame.View;

/// <summary>The player's motorcycle rides through and brings the bonuses of the skill deck. A tap speeds it up.</summary>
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
