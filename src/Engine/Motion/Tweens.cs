namespace Engine;

/// <summary>All tweens that run by themselves.</summary>
static class Tweens
{
    static readonly List<Tween> Running = [];

    public static void Add(Tween tween) => Running.Add(tween);

    public static void Step()
    {
        // What callbacks start has its first step later in this frame.
        var count = Running.Count;
        for (var i = 0; i < count && i < Running.Count; i++) Step(Running[i]);
        Running.RemoveAll(static tween => tween.IsOver || tween.IsPart);
    }

    /// <summary>First steps of what was started after <see cref="Step()"/>.</summary>
    public static void StepNew()
    {
        for (var i = 0; i < Running.Count; i++)
            if (Running[i].IsNew) Step(Running[i]);
    }

    public static void Reset()
    {
        Running.Clear();
        Tween.GlobalSpeed = 1;
    }

    static void Step(Tween tween)
    {
        if (tween.IsPart) return;
        var time = tween.IsNew ? 0 : tween.IsReal ? Time.RealDelta : Time.Delta * Tween.GlobalSpeed;
        tween.IsNew = false;
        tween.Step(time);
    }
}
