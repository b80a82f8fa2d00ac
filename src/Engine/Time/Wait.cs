namespace Engine;

/// <summary>What an async method can wait for. Every wait ends in the first frame at or after its time.</summary>
public static class Wait
{
    public static Task Frame(CancellationToken token = default) => Frames(1, token);

    public static Task Frames(int n, CancellationToken token = default)
    {
        var last = Time.Frame + n;
        return For(() => Time.Frame >= last, Engine.Frames.UpdateList, token);
    }

    public static Task EndOfFrame(CancellationToken token = default) => For(() => true, Engine.Frames.EndList, token);

    public static Task Until(Func<bool> test, CancellationToken token = default) => For(test, Engine.Frames.UpdateList, token);

    public static Task Seconds(float seconds, CancellationToken token = default)
    {
        var due = Time.Now + seconds - Time.Tolerance;
        return For(() => Time.Now >= due, Engine.Frames.UpdateList, token);
    }

    public static Task RealSeconds(float seconds, CancellationToken token = default)
    {
        var due = Time.RealNow + seconds - Time.Tolerance;
        return For(() => Time.RealNow >= due, Engine.Frames.UpdateList, token);
    }

    static Task For(Func<bool> test, FrameProvider frames, CancellationToken token)
    {
        if (token.IsCancellationRequested) return Task.FromCanceled(token);
        var item = new Item(test, token);
        frames.Register(item);
        return item.Task;
    }

    sealed class Item : TaskCompletionSource, IFrameRunnerWorkItem
    {
        readonly Func<bool> _test;
        readonly CancellationTokenRegistration _cancelling;

        public Item(Func<bool> test, CancellationToken token)
        {
            _test = test;
            _cancelling = token.UnsafeRegister(static (item, token) => ((Item)item!).TrySetCanceled(token), this);
        }

        public bool MoveNext(long frameCount)
        {
            if (Task.IsCompleted) return false;
            try
            {
                if (!_test()) return true;
            }
            catch (Exception error)
            {
                _cancelling.Dispose();
                TrySetException(error);
                return false;
            }
            _cancelling.Dispose();
            TrySetResult();
            return false;
        }
    }
}
