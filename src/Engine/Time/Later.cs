namespace Engine;

/// <summary>Delayed calls in real time, which ignore the speed of the game clock.</summary>
public static class Later
{
    /// <summary>Calls <paramref name="action"/> after this time, unless the node has gone or the result is disposed before.</summary>
    public static IDisposable Call(float seconds, Action action, Node? node = null)
    {
        var call = new Delayed(Time.RealNow + seconds - Time.Tolerance, action, node);
        Frames.Update.Register(call);
        return call;
    }

    sealed class Delayed(double due, Action action, Node? node) : IFrameRunnerWorkItem, IDisposable
    {
        bool _over;

        public void Dispose() => _over = true;

        public bool MoveNext(long frameCount)
        {
            if (_over || node is { IsGone: true }) return false;
            if (Time.RealNow < due) return true;
            _over = true;
            action();
            return false;
        }
    }
}
