namespace Engine;

/// <summary>All running tweens, except for parts of sequences.</summary>
static class RunningTweens
{
    static readonly List<Tween> Running = [];

    public static void Add(Tween tween) => Running.Add(tween);

    public static void Step()
    {
        // Tweens created by callbacks take their first step in StepNew.
        var count = Running.Count;
        for (var i = 0; i < count && i < Running.Count; i++) Step(Running[i]);
        Running.RemoveAll(static tween => tween.IsOver || tween.IsPart);
    }

    /// <summary>Takes the first step of tweens created since <see cref="Step()"/>.</summary>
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
        var time = tween.IsNew ? 0 : Time.Delta * Tween.GlobalSpeed;
        tween.IsNew = false;
        tween.Step(time);
    }
}
