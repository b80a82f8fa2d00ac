namespace Ostra.InGame.View;

/// <summary>Shakes the stage when strong pieces go off, and when an enemy strikes.</summary>
public sealed class StageShakeView : SimpleViewBase
{
    Node _transform = null!;
    Tween? _shakeTween;

    public override void Setup() => BoardModel.Instance.Vibrated.Subscribe(Shake).AddTo(this);

    void Shake(StageShakeSize size)
    {
        switch (size)
        {
            case StageShakeSize.Small: ShakeWith(.15f, .15f, 20, 60); break;
            case StageShakeSize.Middle: ShakeWith(.3f, .3f, 25, 60); break;
            case StageShakeSize.Large: ShakeWith(.4f, .5f, 35, 90); break;
            case StageShakeSize.Double: ShakeWith(1, .3f, 20, 90, loops: 2); break;
        }
    }

    /// <summary>A running shake ends first, with the stage back in its place.</summary>
    public void ShakeWith(float duration, float strength, int vibrato, float randomness, bool snapping = false, bool fadeOut = true,
        int loops = 1)
    {
        _shakeTween?.Complete();
        _shakeTween = _transform.Shake(duration, strength, vibrato, randomness, snapping, fadeOut).Loop(loops);
    }
}
