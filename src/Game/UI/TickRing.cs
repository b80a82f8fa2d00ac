namespace Ostra.UI;

/// <summary>A circular gauge: its ticks light up clockwise, starting at the top.</summary>
public sealed class TickRing : Component
{
    List<Node> _ticks = [];

    public float Fill
    {
        set
        {
            var lit = (int)MathF.Round(Math.Clamp(value, 0, 1) * _ticks.Count);
            foreach (var (index, tick) in _ticks.Index()) tick.Active = index < lit;
        }
    }

    protected override void OnCreate()
    {
        foreach (var (index, tick) in _ticks.Index()) tick.Place.LocalAngles = new(0, 0, -360f * (index + .5f) / _ticks.Count);
    }
}
