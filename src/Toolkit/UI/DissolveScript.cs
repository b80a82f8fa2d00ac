namespace Shared.UI;

/// <summary>Lets all pictures below a node dissolve, or come together again. If there are particles below it, too, they are played.</summary>
public sealed class DissolveScript : Component
{
    (Visual Picture, float Alpha)[]? _pictures;
    float _time;
    bool _isRunning;

    /// <summary>How far the pictures have dissolved at the start, from 0 (visible) to 1 (gone).</summary>
    public float StartDissolveValue { get; set; }
    public float EndDissolveValue { get; set; } = 1;

    /// <summary>The seconds from the start value to the end value.</summary>
    public float Delay { get; set; } = 1;

    public void LaunchDissolve()
    {
        _pictures ??= [.. Node.All<Visual>(inactive: true).Where(visual => visual is not Particles)
            .Select(visual => (visual, visual.Color.Alpha))];
        _time = 0;
        _isRunning = true;
        Node.All<Particles>().FirstOrDefault()?.Play();
    }

    protected override void OnUpdate()
    {
        if (!_isRunning) return;
        _time += Time.Delta;
        _isRunning = _time < Delay;
        var value = _isRunning ? float.Lerp(StartDissolveValue, EndDissolveValue, _time / Delay) : EndDissolveValue;
        foreach (var (picture, alpha) in _pictures!) picture.Color = picture.Color.WithAlpha(alpha * (1 - value));
    }
}
