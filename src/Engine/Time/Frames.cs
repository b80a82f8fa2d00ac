namespace Engine;

/// <summary>The three moments of a frame at which streams and waits run.</summary>
public static class Frames
{
    internal static readonly FrameList UpdateList = new(startsNextFrame: true);
    internal static readonly FrameList LateList = new(startsNextFrame: false);

    /// <summary>After the frame has been drawn.</summary>
    internal static readonly FrameList EndList = new(startsNextFrame: false);

    /// <summary>Runs before all components update. New items run from the next frame on.</summary>
    public static FrameProvider Update => UpdateList;

    /// <summary>Runs after everything has moved, for example for cameras that follow and for effects at the pointer.</summary>
    public static FrameProvider Late => LateList;

    internal static void Reset()
    {
        UpdateList.Clear();
        LateList.Clear();
        EndList.Clear();
    }
}

sealed class FrameList(bool startsNextFrame) : FrameProvider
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
            var stays = startsNextFrame && since == frame || RunItem(item, frame);
            if (_items.Count == 0) return;      // a step reset the loop
            if (stays) _items[kept++] = (item, since);
        }
        _items.RemoveRange(kept, count - kept);
    }

    public void Clear() => _items.Clear();

    static bool RunItem(IFrameRunnerWorkItem item, long frame)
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
