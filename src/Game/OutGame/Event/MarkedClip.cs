namespace Ostra.OutGame.Event;

/// <summary>A clip with a moment that others wait for. Whoever is in a hurry gets it five times as fast.</summary>
public sealed class MarkedClip : Component
{
    const string State = "Default";
    const float Hurry = 5;

    [States(State)]
    ClipPlayer _clip = null!;
    TaskCompletionSource _mark = new();

    /// <summary>Ends at the mark; in a clip without one, at its end.</summary>
    public Task PlayAsync(CancellationToken token = default)
    {
        _mark = new();
        return Task.WhenAny(_mark.Task, _clip.PlayAsTask(State, token));
    }

    /// <summary>Also for what is still to be played.</summary>
    public void Skip() => _clip.Speed = Hurry;

    /// <summary>The clip calls it.</summary>
    public void Reach() => _mark.TrySetResult();
}
