namespace Engine;

/// <summary>
/// Offers one of the loop's clocks as a <see cref="TimeProvider"/>. Its timers fire within the frame, together with <see cref="Frames.Update"/>.
/// </summary>
sealed class LoopClock(Func<double> now) : TimeProvider
{
    static readonly DateTimeOffset Start = DateTimeOffset.UtcNow;

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;
    public override long GetTimestamp() => (long)(now() * TimeSpan.TicksPerSecond);
    public override DateTimeOffset GetUtcNow() => Start.AddSeconds(now());

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
    {
        var timer = new LoopTimer(now, callback, state);
        timer.Change(dueTime, period);
        return timer;
    }

    sealed class LoopTimer(Func<double> now, TimerCallback callback, object? state) : ITimer
    {
        Schedule? _schedule;

        public bool Change(TimeSpan dueTime, TimeSpan period)
        {
            _schedule?.Cancel();
            _schedule = null;
            if (dueTime == Timeout.InfiniteTimeSpan) return true;
            _schedule = new Schedule(this, now() + dueTime.TotalSeconds, period);
            Frames.Update.Register(_schedule);
            return true;
        }

        public void Dispose() => Change(Timeout.InfiniteTimeSpan, Timeout.InfiniteTimeSpan);

        public ValueTask DisposeAsync()
        {
            Dispose();
            return ValueTask.CompletedTask;
        }

        /// <summary>One setting of the timer. A change replaces it, so an old one can never fire late.</summary>
        sealed class Schedule(LoopTimer timer, double due, TimeSpan period) : IFrameRunnerWorkItem
        {
            bool _cancelled;
            double _due = due;

            public void Cancel() => _cancelled = true;

            public bool MoveNext(long frameCount)
            {
                if (_cancelled) return false;
                if (timer.Now + Time.Tolerance < _due) return true;
                if (period <= TimeSpan.Zero)
                {
                    _cancelled = true;
                    timer.Fire();
                    return false;
                }
                _due += period.TotalSeconds;
                timer.Fire();
                return !_cancelled;
            }
        }

        double Now => now();
        void Fire() => callback(state);
    }
}
