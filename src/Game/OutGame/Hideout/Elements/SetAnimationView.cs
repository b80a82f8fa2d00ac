namespace Ostra.OutGame.Hideout;

/// <summary>Couriers in a joint action. One clip animates all of them, so they stay in sync.</summary>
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
