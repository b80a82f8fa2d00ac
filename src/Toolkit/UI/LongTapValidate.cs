/*
 * Tells long taps from short ones by racing a timer against the release. LongTapValidate reports a
 * press once, as a stream or as a task for a single press, and LongTapContinueValidate keeps
 * firing until the release. The overloads that take a trigger pass its presses and releases on to
 * the basic ones and, when a long tap is recognised, suppress the click of a LongTapTrigger.
 */
namespace Shared.UI;

/// <summary>Fires when a press has lasted long enough, without waiting for its end.</summary>
public sealed class LongTapValidate(TimeSpan longTapThreshold)
{
    readonly TimeSpan _longTapThreshold = longTapThreshold;

    public Observable<Unit> Validate(Observable<Unit>? onPointerDown, Observable<Unit>? onPointerUp)
    {
        if (onPointerDown is null || onPointerUp is null)
        {
            Log.Warning("LongTapValidate: onPointerDown or onPointerUp is null use Observable.Empty");
            return Observable.Empty<Unit>();
        }
        // Each press starts its own timer, which the release cancels. With a threshold of .5 s, a
        // release after .3 s gives nothing, while a longer press fires once at .5 s.
        return onPointerDown.SelectMany(_ => Observable.Timer(_longTapThreshold).TakeUntil(onPointerUp));
    }

    public Observable<Unit> Validate(ILongTapTrigger? trigger)
    {
        if (trigger is null)
        {
            Log.Warning("LongTapValidate: trigger is null use Observable.Empty");
            return Observable.Empty<Unit>();
        }
        // Runs only when the threshold is reached, so a short press still clicks.
        return Validate(trigger.TapDown, trigger.TapUp).Do(_ => (trigger as LongTapTrigger)?.SuppressClick());
    }

    /// <summary>True when the next press is held for the threshold, false when it ends earlier.</summary>
    public async Task<bool> ValidateAsync(Task onPointerDown, Task onPointerUp, CancellationToken token)
    {
        token.ThrowIfCancellationRequested();
        await onPointerDown;
        token.ThrowIfCancellationRequested();
        var held = Wait.Seconds((float)_longTapThreshold.TotalSeconds);
        // WhenAny returns the task that ended first without throwing its exception, so a release
        // task that is cancelled first also gives false.
        return await Task.WhenAny(held, onPointerUp) == held;
    }

    public async Task<bool> ValidateAsync(ILongTapTrigger? trigger, CancellationToken token)
    {
        if (trigger is null)
        {
            Log.Warning("LongTapValidate: trigger is null use Observable.Empty");
            return false;
        }
        // Both tasks are obtained before the press, so that a release right after it isn't missed.
        if (!await ValidateAsync(trigger.TapDownAsync, trigger.TapUpAsync, token)) return false;
        (trigger as LongTapTrigger)?.SuppressClick();
        return true;
    }
}

/// <summary>Fires repeatedly while a press lasts: for the first time one increment after the threshold.</summary>
public sealed class LongTapContinueValidate(TimeSpan longTapThreshold, TimeSpan incrementTime)
{
    readonly TimeSpan _longTapThreshold = longTapThreshold, _incrementTime = incrementTime;

    public Observable<Unit> Validate(Observable<Unit>? onPointerDown, Observable<Unit>? onPointerUp, Node gameObject)
    {
        if (onPointerDown is null || onPointerUp is null)
        {
            Log.Warning("LongTapContinueValidate: onPointerDown or onPointerUp is null use Observable.Empty");
            return Observable.Empty<Unit>();
        }
        // With a threshold of .5 s and an increment of .1 s it fires at .6, .7, .8 s and so on.
        // The outer TakeUntil ends both a running timer and the wait for further presses when the
        // node's life ends.
        return onPointerDown
            .SelectMany(_ => Observable.Timer(_longTapThreshold + _incrementTime, _incrementTime).TakeUntil(onPointerUp))
            .TakeUntil(gameObject.Life);
    }

    public Observable<Unit> Validate(ILongTapContinueTrigger? trigger, Node? gameObject)
    {
        if (trigger is null || gameObject is null)
        {
            Log.Warning("LongTapContinueValidate: trigger or gameObject is null use Observable.Empty");
            return Observable.Empty<Unit>();
        }
        return Validate(trigger.TapDown, trigger.TapUp, gameObject).Do(_ => (trigger as LongTapTrigger)?.SuppressClick());
    }
}
