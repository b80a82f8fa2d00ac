namespace Ostra.UI;

/// <summary>One number of a power. It can pulse because it is about to rise, or tell by how much it has risen.</summary>
public sealed class PowerNumberView : Component
{
    const string Loop = "Loop", Show = "Show";

    Text _value = null!, _up = null!;
    [States(Loop)]
    ClipPlayer _animationLoop = null!;
    [States(Show)]
    ClipPlayer _animationShow = null!;

    public void Write(int value)
    {
        _animationLoop.Stop();
        _animationShow.Stop();
        _value.Value = $"{value:N0}";
    }

    public void Pulse() => _animationLoop.Play(Loop);

    public void ShowIncrease(int rise)
    {
        _up.Value = $"+{rise:N0}";
        _animationShow.Play(Show);
    }
}
