namespace Shared.Extension;

/// <summary>
/// Plays a named state and tells when it has ended. Waits look at the state once a frame, from the next frame on; they go
/// with the node, and whoever awaits one then is cancelled.
/// </summary>
public static class SimpleAnimationExtension
{
    public static void Play(this ClipPlayer animation, string stateName, Action? endAction)
    {
        animation.Play(stateName);
        if (endAction is not null) Frames.Update.Register(new EndWatch(animation, stateName, endAction, null));
    }

    /// <summary>Each subscription plays the state anew. Disposing it stops neither the state nor the watch.</summary>
    public static Observable<Unit> PlayAsObservable(this ClipPlayer animation, string stateName) => Observable.Create<Unit>(observer =>
    {
        animation.Play(stateName, () =>
        {
            observer.OnNext(Unit.Default);
            observer.OnCompleted();
        });
        return Disposable.Empty;
    }, rawObserver: true); // Or whatever follows the end later, such as a delay, would be cut off with it.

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

    /// <summary>For a screen that is left, perhaps before it stands: what it plays then ends the wait, too.</summary>
    public static Task PlayAway(this ClipPlayer animation, string stateName, CancellationToken cancellationToken)
    {
        animation.Play(stateName);
        return Wait.Until(() => !animation.IsPlaying(stateName), cancellationToken);
    }

    /// <summary>Freezes the state on its first picture, until something is played.</summary>
    public static void Play1Frame(this ClipPlayer animation, string stateName)
    {
        animation.Play(stateName);
        animation.IsHeld = true;
    }

    /// <summary>Freezes whatever plays after one frame.</summary>
    public static async Task Play1Frame(this ClipPlayer animation, string stateName, CancellationToken cancellationToken)
    {
        animation.Play(stateName);
        await Wait.Frame(cancellationToken);
        animation.IsHeld = true;
    }

    public static void Resume(this ClipPlayer animation) => (animation.Speed, animation.IsHeld) = (1, false);

    /// <summary>Shows the last picture of a state.</summary>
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

    /// <summary>A missing state counts as ended, or whoever waits for it would do so for ever.</summary>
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
