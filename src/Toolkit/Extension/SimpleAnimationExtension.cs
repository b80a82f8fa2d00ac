namespace Shared.Extension;

/// <summary>
/// Plays a named state and reports when it has ended, which is checked once per frame from
/// the next frame on. If the node is destroyed, waiting ends, and tasks are cancelled.
/// </summary>
public static class SimpleAnimationExtension
{
    public static void Play(this ClipPlayer animation, string stateName, Action? endAction)
    {
        animation.Play(stateName);
        if (endAction is not null) Frames.Update.Register(new EndWatch(animation, stateName, endAction, null));
    }

    /// <summary>Plays a state, unless it was the last one played. When an animation is skipped, this keeps visible parts from appearing a second time.</summary>
    public static void PlayIfNew(this ClipPlayer animation, string stateName)
    {
        if (animation.Current != stateName) animation.Play(stateName);
    }

    /// <summary>Each subscription plays the state again. Disposing it stops neither the state nor the wait for its end.</summary>
    public static Observable<Unit> PlayAsObservable(this ClipPlayer animation, string stateName) => Observable.Create<Unit>(observer =>
    {
        animation.Play(stateName, () =>
        {
            observer.OnNext(Unit.Default);
            observer.OnCompleted();
        });
        return Disposable.Empty;
    }, rawObserver: true); // Otherwise, whatever follows the end with a delay would be cut off.

    /// <summary>The token cancels the wait alone; the state goes on.</summary>
    public static Task PlayAsTask(this ClipPlayer animation, string stateName, CancellationToken cancellationToken = default)
    {
        animation.Play(stateName);
        var ended = new TaskCompletionSource();
        var cancelling = cancellationToken.Register(() => ended.TrySetCanceled(cancellationToken));
        Frames.Update.Register(new EndWatch(animation, stateName, () => ended.TrySetResult(),
            () => ended.TrySetCanceled(CancellationToken.None)));
        return Finish(ended.Task, cancelling);
    }

    /// <summary>
    /// Plays the closing animation of a screen. If the screen is left before it has opened, it may play another state meanwhile: that ends the wait, too.
    /// </summary>
    public static Task PlayClosing(this ClipPlayer animation, string stateName, CancellationToken cancellationToken)
    {
        animation.Play(stateName);
        return Wait.Until(() => !animation.IsPlaying(stateName), cancellationToken);
    }

    /// <summary>Holds the first frame of a state, until something is played.</summary>
    public static void Play1Frame(this ClipPlayer animation, string stateName)
    {
        animation.Play(stateName);
        animation.IsPaused = true;
    }

    /// <summary>Plays a state for one frame, then pauses the player.</summary>
    public static async Task Play1Frame(this ClipPlayer animation, string stateName, CancellationToken cancellationToken)
    {
        animation.Play(stateName);
        await Wait.Frame(cancellationToken);
        animation.IsPaused = true;
    }

    public static void Resume(this ClipPlayer animation) => (animation.Speed, animation.IsPaused) = (1, false);

    /// <summary>Shows the last frame of a state.</summary>
    public static async Task PlayEndFrame(this ClipPlayer animation, string stateName, CancellationToken cancellationToken = default)
    {
        animation.Play(stateName);
        if (animation[stateName] is { } state) state.Progress = 1;
        await Wait.Frame(cancellationToken);
        await Wait.Frame(cancellationToken);
        animation.Stop(stateName);
    }

    static async Task Finish(Task task, CancellationTokenRegistration cancelling)
    {
        using (cancelling) await task;
    }

    /// <summary>Checks each frame whether a state has ended. A missing state counts as ended, otherwise callers would wait for ever.</summary>
    sealed class EndWatch(ClipPlayer animation, string stateName, Action ended, Action? dropped) : IFrameRunnerWorkItem
    {
        public bool MoveNext(long frameCount)
        {
            if (!animation.IsAlive())
            {
                dropped?.Invoke();
                return false;
            }
            if (animation[stateName] is { Progress: < 1 }) return true;
            ended();
            return false;
        }
    }
}
