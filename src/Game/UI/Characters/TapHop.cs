namespace Ostra.UI;

/// <summary>Couriers who wait on a screen hop for joy when they are tapped.</summary>
[Needs(typeof(Pointer))]
public sealed class TapHop : Component
{
    const float Height = 26, Seconds = .3f;

    Pointer _pointer = null!;
    bool _isInAir;

    protected override void OnCreate() => _pointer.Click.Subscribe(_ =>
    {
        // Don't jump again from mid-air, as a jump ends where it began.
        if (_isInAir) return;
        _isInAir = true;
        Node.Jump(Place.LocalPosition, Height, Seconds).OnEnd(() => _isInAir = false);
    }).AddTo(this);
}
