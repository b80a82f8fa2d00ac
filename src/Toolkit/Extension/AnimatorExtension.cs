namespace Shared.Extension;

/// <summary>Plays a state of an animator and reports when it has ended.</summary>
public static class AnimatorExtension
{
    static readonly Dictionary<(StateAnimator, int), ReadOnlyReactiveProperty<bool>> _reactiveProperties = [];

    /// <summary>
    /// Jumps to the end of the current state if the clip lasts at least a second. With a shorter
    /// clip, jumps to an earlier point, because the length in seconds is used as the normalized time.
    /// </summary>
    public static void PlayEndFrame(this StateAnimator animator, (string Name, float Length) animClip) =>
        animator.Play(animator.NameHash, 0, animClip.Length);

    /// <param name="stateName">The state's name with its layer, such as "Base Layer.Show".</param>
    public static bool IsPlay(this StateAnimator animator, string stateName) => animator.PathHash == StateAnimator.Hash(stateName);

    public static bool IsCompleted(this StateAnimator animator, int layerIndex)
    {
        if (!animator.IsAlive() || !animator.Node.IsActive) return true;
        return layerIndex == 0 && animator.Progress >= 1;
    }

    /// <summary>Whether the state has ended, checked once per frame. All callers share the result, which is disposed with the animator.</summary>
    public static ReadOnlyReactiveProperty<bool> GetIsCompletedReactiveProperty(this StateAnimator animator, int layerIndex)
    {
        var key = (animator, layerIndex);
        if (_reactiveProperties.TryGetValue(key, out var known)) return known;
        var completed = Observable.EveryUpdate(Frames.Update).Select(_ => animator.IsCompleted(layerIndex))
            .ToReadOnlyReactiveProperty(animator.IsCompleted(layerIndex));
        _reactiveProperties[key] = completed;
        Disposable.Create(() =>
        {
            _reactiveProperties.Remove(key);
            completed.Dispose();
        }).AddTo(animator);
        return completed;
    }

    public static void Play(this StateAnimator animator, string stateName, int layer, Action? endAction) =>
        animator.Play(stateName, layer, 0, null, endAction);

    public static void Play(this StateAnimator animator, string stateName, int layer, float normalizedTime, Action? nextFrameAction,
        Action? endAction)
    {
        animator.Play(stateName, layer, normalizedTime);
        if (nextFrameAction is null && endAction is null) return;
        animator.Node.Run(async () =>
        {
            await Wait.Frame(animator.Node.Life);
            nextFrameAction?.Invoke();
            if (endAction is null) return;
            await Completed(animator, animator.Node.Life);
            endAction();
        });
    }

    /// <summary>Each subscription plays the state again. Disposing it ends the wait.</summary>
    public static Observable<Unit> PlayOnObservable(this StateAnimator animator, string stateName, int layer = 0,
        float normalizedTime = 0) =>
        Playing(animator, stateName, layer, normalizedTime, token => Completed(animator, token));

    /// <summary>Like <see cref="PlayOnObservable"/>, but waits for no more than this many seconds of game time.</summary>
    public static Observable<Unit> PlayOnlyForSecondsOnObservable(this StateAnimator animator, string stateName, float waitForSecond,
        int layer = 0, float normalizedTime = 0) =>
        Playing(animator, stateName, layer, normalizedTime, token => Task.WhenAny(Completed(animator, token), Wait.Seconds(waitForSecond, token)).Unwrap());

    static Observable<Unit> Playing(StateAnimator animator, string stateName, int layer, float normalizedTime,
        Func<CancellationToken, Task> end) =>
        Observable.Create<Unit>(observer =>
        {
            animator.Play(stateName, layer, normalizedTime);
            var waiting = CancellationTokenSource.CreateLinkedTokenSource(animator.Node.Life);
            animator.Node.Run(async () =>
            {
                using (waiting)
                {
                    await Wait.Frame(waiting.Token);
                    await end(waiting.Token);
                }
                observer.OnNext(Unit.Default);
                observer.OnCompleted();
            });
            return Disposable.Create(() =>
            {
                if (!waiting.IsCancellationRequested) Cancel(waiting);
            });
        }, rawObserver: true);

    static void Cancel(CancellationTokenSource waiting)
    {
        try
        {
            waiting.Cancel();
        }
        catch (ObjectDisposedException) { }     // it has already ended
    }

    static Task Completed(StateAnimator animator, CancellationToken token) =>
        animator.GetIsCompletedReactiveProperty(0).Where(static completed => completed).FirstAsync(token);
}
