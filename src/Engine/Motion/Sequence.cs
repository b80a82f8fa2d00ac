namespace Engine;

/// <summary>
/// Plays tweens one after another, or in parallel. When a step ends within a frame, its
/// callbacks run before the next step starts, and that step gets the rest of the frame's time.
/// </summary>
public sealed class Sequence : Tween
{
    readonly List<List<Tween>> _steps = [];
    int _stepIndex;
    bool _backwards;

    public Sequence Then(Tween tween)
    {
        _steps.Add([MakePart(tween)]);
        return this;
    }

    /// <summary>Plays the tween in parallel with the previous one.</summary>
    public Sequence With(Tween tween)
    {
        if (_steps.Count == 0) return Then(tween);
        _steps[^1].Add(MakePart(tween));
        return this;
    }

    public Sequence Pause(float seconds) => Then(Value(0f, 1f, seconds, static _ => { }));

    public Sequence Call(Action action) => Then(Value(0f, 1f, 0, static _ => { }).OnEnd(action));

    internal override void Rewind(bool backwards)
    {
        base.Rewind(backwards);
        _backwards = backwards;
        RewindSteps();
    }

    private protected override void Begin() { }

    private protected override float Advance(float time, ref float speed)
    {
        while (_stepIndex < _steps.Count)
        {
            var left = time;
            var ended = true;
            foreach (var tween in Current)
            {
                var rest = tween.Step(time);
                if (rest < 0) ended = false;
                else left = MathF.Min(left, rest);
            }
            if (!ended || IsOver) return -1;
            _stepIndex++;
            // If a callback has changed the speed, the new one applies to the rest of the frame.
            time = left;
            if (speed != Speed) time = speed > 0 ? left / speed * Speed : 0;
            speed = Speed;
            if (!IsPlaying || Speed == 0) return -1;
        }
        return time;
    }

    private protected override void FinishRound()
    {
        for (; _stepIndex < _steps.Count && !IsOver; _stepIndex++)
            foreach (var tween in Current) tween.Complete();
    }

    private protected override void StartRound() => RewindSteps();

    private protected override void OnEndedEarly()
    {
        if (_stepIndex >= _steps.Count) return;
        foreach (var tween in Current) tween.EndSilently();
    }

    bool RunsBackwards => _backwards != (BackAndForth && Round % 2 == 1);
    List<Tween> Current => _steps[RunsBackwards ? _steps.Count - 1 - _stepIndex : _stepIndex];

    void RewindSteps()
    {
        _stepIndex = 0;
        foreach (var step in _steps)
            foreach (var tween in step) tween.Rewind(RunsBackwards);
    }

    static Tween MakePart(Tween tween)
    {
        tween.IsPart = true;
        return tween;
    }
}
