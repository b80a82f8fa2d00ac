namespace Ostra.InGame.View;

/// <summary>Makes the device vibrate when pieces are removed, when an attack hits, and after invalid swaps.</summary>
public sealed class VibrationView : SimpleViewBase
{
    public override void Setup()
    {
        var board = BoardModel.Instance;
        // The first time is only the beginning of the battle.
        board.InputReopened.Skip(1).Subscribe(_ => VibrateBySize(ShakeSize.Small)).AddTo(this);
        board.BoardShaken.ThrottleFirst(TimeSpan.FromSeconds(.1)).Subscribe(VibrateBySize).AddTo(this);
    }

    void VibrateBySize(ShakeSize size)
    {
        switch (size)
        {
            case ShakeSize.Small: VibrateTwice(VibrateType.Small, VibrateType.Rigid, .0625f); break;
            case ShakeSize.Middle: VibrateTwice(VibrateType.Rigid, VibrateType.Medium, .0714f); break;
            case ShakeSize.Large: VibrateTwice(VibrateType.Rigid, VibrateType.Heavy, .0625f); break;
        }
    }

    void VibrateTwice(VibrateType first, VibrateType second, float delay)
    {
        if (BoardModel.Instance.IsMoveBonusSkipped) return;
        VibrationService.Play(first);
        Later.Call(delay, () => VibrationService.Play(second), Node);
    }
}
