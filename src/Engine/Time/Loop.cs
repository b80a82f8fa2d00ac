using System.Collections.Concurrent;

namespace Engine;

/// <summary>
/// The frame loop. Everything of the game runs inside <see cref="Step"/>, on one thread; each await comes back to it.
/// A host calls it with real time, a test with whatever time it wants.
/// </summary>
public static class Loop
{
    static LoopContext _context = new();

    /// <summary>The component whose hook is running, for the log.</summary>
    internal static Component? RunningComponent { get; set; }

    static Loop() => TakeOver();

    /// <summary>Makes the calling thread the main one, and R3 use this loop's clock and frames. Calling it again does no harm.</summary>
    public static void TakeOver()
    {
        SynchronizationContext.SetSynchronizationContext(_context);
        ObservableSystem.DefaultTimeProvider = Time.Game;
        ObservableSystem.DefaultFrameProvider = Frames.Update;
        ObservableSystem.RegisterUnhandledExceptionHandler(error => App.ReportFailure(error, RunningComponent?.Node));
    }

    /// <summary>Runs one frame.</summary>
    public static void Step(float seconds)
    {
        if (SynchronizationContext.Current != _context) TakeOver();
        Time.Advance(seconds);
        Scenes.ApplyRequests();
        Pointers.Step();
        Physics.Step();
        Frames.UpdateList.Run();
        ComponentHooks.Start();
        ComponentHooks.Update();
        ClipPlayer.StepAll();
        RunningTweens.Step();
        Particles.StepAll(Time.Delta);
        _context.RunPosted();
        ComponentHooks.LateUpdate();
        Frames.LateList.Run();
        Input.EndFrame();
        ClipPlayer.StepNew();
        RunningTweens.StepNew();
        PendingLayouts.UpdateFrame();
        DestroyQueue.Flush();
        Display.Draw();
        Frames.EndList.Run();
    }

    /// <summary>Runs frames until the task has ended, and throws its exception if it has failed.</summary>
    public static void Run(Task task)
    {
        const int MostFrames = 100_000;
        for (var frame = 0; !task.IsCompleted; frame++)
        {
            if (frame == MostFrames) throw new TimeoutException($"still waiting after {MostFrames} frames");
            Step(1 / 60f);
            if (task.IsCompleted) break;
            if (frame > 10_000) LetTimePass(1);
            else if (frame % 64 == 63) LetOthersWork();
        }
        task.GetAwaiter().GetResult();
    }

    public static T Run<T>(Task<T> task)
    {
        Run((Task)task);
        return task.Result;
    }

    /// <summary>
    /// If other threads have work, waits for a millisecond, or until one of them has posted
    /// something for the next frame. Tests need this because their frames take no real time.
    /// </summary>
    public static void LetOthersWork()
    {
        ThreadPool.GetMaxThreads(out var maxThreads, out _);
        ThreadPool.GetAvailableThreads(out var availableThreads, out _);
        var isOneOfThem = Thread.CurrentThread.IsThreadPoolThread;
        if (maxThreads - availableThreads > (isOneOfThem ? 1 : 0) || ThreadPool.PendingWorkItemCount > 0) LetTimePass(1);
    }

    /// <summary>
    /// Waits this long, or until another thread has posted something, even if no thread has work.
    /// For callers that have waited long already: what they wait for may depend on a timer.
    /// </summary>
    public static void LetTimePass(int mostMilliseconds) => _context.WaitForOthers(mostMilliseconds);

    /// <summary>
    /// Runs frames of 1/60 s for this much time. Other threads get real time after each, so that their results come in as early a frame as on a fast machine.
    /// </summary>
    public static void RunFor(float seconds)
    {
        for (var left = seconds; left > 1e-5f; left -= 1 / 60f)
        {
            Step(MathF.Min(left, 1 / 60f));
            LetOthersWork();
        }
    }

    /// <summary>Runs an action on the main thread, later in this frame or in the next one. Any thread can call this.</summary>
    public static void Post(Action action) => _context.Post(static state => ((Action)state!)(), action);

    /// <summary>Ends all scenes, waits and motion and sets the clocks to 0: the next test starts afresh.</summary>
    public static void Reset()
    {
        TakeOver();
        Scenes.Reset();
        DestroyQueue.Flush();
        Frames.Reset();
        ComponentHooks.Reset();
        _context.Close();
        _context = new();
        TakeOver();
        PendingLayouts.Reset();
        Pointers.Reset();
        Input.Reset();
        TextField.Reset();
        Physics.Reset();
        ClipPlayer.Reset();
        RunningTweens.Reset();
        Particles.Reset();
        Display.Reset();
        Speaker.Reset();
        App.Reset();
        Time.Reset();
        Log.Reset();
        RunningComponent = null;
    }

    sealed class LoopContext : SynchronizationContext
    {
        readonly ConcurrentQueue<(SendOrPostCallback Call, object? State)> _posted = new();
        /// <summary>Set when another thread has posted something since the last frame.</summary>
        readonly ManualResetEventSlim _postedByOthers = new(false, spinCount: 0);
        volatile bool _isClosed;

        public override void Post(SendOrPostCallback call, object? state)
        {
            if (_isClosed) return;
            _posted.Enqueue((call, state));
            if (SynchronizationContext.Current != this) _postedByOthers.Set();
        }

        public void WaitForOthers(int milliseconds) => _postedByOthers.Wait(milliseconds);

        public override void Send(SendOrPostCallback call, object? state) => call(state);
        public override SynchronizationContext CreateCopy() => this;

        public void RunPosted()
        {
            _postedByOthers.Reset();
            // Anything that these calls post waits for the next frame, so that a chain of calls can't block this one.
            for (var left = _posted.Count; left > 0 && _posted.TryDequeue(out var next); left--)
            {
                try
                {
                    next.Call(next.State);
                }
                catch (Exception error)
                {
                    App.ReportFailure(error, null);
                }
            }
        }

        /// <summary>Ignores everything posted from now on. It comes from work that was started before a reset.</summary>
        public void Close() => _isClosed = true;
    }
}
