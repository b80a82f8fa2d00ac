namespace Ostra.OutGame.Event;

/// <summary>A clip with a mark that code can wait for. After Skip it plays five times as fast.</summary>
public sealed class MarkedClip : Component
{
    const string State = "Default";
    const float SkipSpeed = 5;

    [States(State)]
    ClipPlayer _clip = null!;
    TaskCompletionSource _mark = new();

    /// <summary>Completes at the mark or, if the clip has none, at its end.</summary>
    public Task PlayAsync(CancellationToken token = default)
    {
        _mark = new();
        return Task.WhenAny(_mark.Task, _clip.PlayAsTask(State, token));
    }

    /// <summary>Speeds up the clip, even if it is only played later.</summary>
    public void Skip() => _clip.Speed = SkipSpeed;

    /// <summary>Called by the clip at its mark.</summary>
    public void Reach() => _mark.TrySetResult();
}
