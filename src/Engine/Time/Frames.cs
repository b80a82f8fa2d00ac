namespace Engine;

/// <summary>The three moments of a frame at which streams and waits run.</summary>
public static class Frames
{
    internal static readonly FrameList Updates = new(nextFrame: true);
    internal static readonly FrameList Lates = new(nextFrame: false);

    /// <summary>After the frame has been drawn.</summary>
    internal static readonly FrameList Ends = new(nextFrame: false);

    /// <summary>Runs before all components update. New items run from the next frame on.</summary>
    public static FrameProvider Update => Updates;

    /// <summary>Runs after everything has moved, for example for cameras that follow and for effects at the pointer.</summary>
    public static FrameProvider Late => Lates;

    internal static void Reset()
    {
        Updates.Clear();
        Lates.Clear();
        Ends.Clear();
    }
}

sealed class FrameList(bool nextFrame) : FrameProvider
{
    readonly List<(IFrameRunnerWorkItem Item, long Since)> _items = [];

    public override long GetFrameCount() => Time.Frame;

    public override void Register(IFrameRunnerWorkItem callback) => _items.Add((callback, Time.Frame));

    public void Run()
    {
        var frame = Time.Frame;
        var kept = 0;
        // Items that are registered meanwhile come after `count`. RemoveRange below moves them up.
        var count = _items.Count;
        for (var i = 0; i < count; i++)
        {
            var (item, since) = _items[i];
            var stays = nextFrame && since == frame || Move(item, frame);
            if (_items.Count == 0) return;      // a step reset the loop
            if (stays) _items[kept++] = (item, since);
        }
        _items.RemoveRange(kept, count - kept);
    }

    public void Clear() => _items.Clear();

    static bool Move(IFrameRunnerWorkItem item, long frame)
    {
        try
        {
            return item.MoveNext(frame);
        }
        catch (Exception error)
        {
            Log.Exception(error);
            return false;
        }
    }
}
