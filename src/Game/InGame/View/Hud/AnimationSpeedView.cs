namespace Ostra.InGame.View;

/// <summary>Sets the speed of all animations: faster in the move bonus, slower when a boss falls. Some clips ignore it.</summary>
public sealed class AnimationSpeedView : SimpleViewBase
{
    List<ClipPlayer> _ignoreSpeedChangeObject = [];

    public override void Setup()
    {
        BoardModel.Instance.GameSpeed.Subscribe(SetSpeed).AddTo(this);
        foreach (var player in _ignoreSpeedChangeObject) player.IgnoresGlobalSpeed = true;
    }

    // The next scene must not inherit it.
    protected override void OnDestroy() => SetSpeed(1);

    static void SetSpeed(float speed) => Tween.GlobalSpeed = ClipPlayer.GlobalSpeed = speed;
}
