namespace Ostra.OutGame.Hideout;

/// <summary>Couriers who do something together. One clip moves them all, so they keep time.</summary>
public sealed class SetAnimationView : Component
{
    List<Picture> _spriteRenderers = [];
    [States("Put", "Wait", "Sit")]
    ClipPlayer _animation = null!;
    [States("Tap")]
    ClipPlayer _rootAnimation = null!;

    public void ChangeAlpha(float alpha)
    {
        foreach (var part in _spriteRenderers) part.Color = part.Color.WithAlpha(alpha);
    }

    public void Play(bool isOnSeat = false) => _animation.Play(isOnSeat ? "Sit" : "Wait");
    public void HoldStill(bool isOnSeat = false)
    {
        if (isOnSeat) _animation.Play1Frame("Sit");
        else _animation.Play("Put");
    }

    public void React() => _rootAnimation.Play("Tap");
}
