namespace Ostra.UI;

/// <summary>An amount that counts to its new value, so that the player notices the change.</summary>
public sealed class RunningNumber(Text text)
{
    const float RunSeconds = .7f, HopSeconds = .3f, HopSize = .22f;

    Tween? _run;
    int? _shown;

    public void Show(int value)
    {
        _run?.Kill();
        // There is nothing to count from when the first value is shown.
        if (_shown is not { } from || from == value || !text.Node.IsActive)
        {
            Write(value);
            return;
        }
        _run = Tween.Value(0f, 1f, RunSeconds, part => Write(from + (int)((value - (long)from) * part))).Ease(Ease.OutQuad)
            .Of(text.Node).OnEnd(() =>
        {
            Write(value);
            if (value > from) Hop();
        });
    }

    void Write(int value)
    {
        _shown = value;
        text.Value = $"{value:N0}";
    }

    void Hop() => _run = Tween.Value(0f, 1f, HopSeconds, part => text.Place.LocalScale = new(1 + HopSize * MathF.Sin(part * MathF.PI)))
        .Of(text.Node)
        .OnKill(() => text.Place.LocalScale = Vector3.One);
}
