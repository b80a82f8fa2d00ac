/*
 * Shows a level, its maximum and the limit breaks as plain numbers, or lets each count up with a
 * clip. The PlayShow methods all go through CountUp, which shows the old value, plays the clip and
 * changes the number when the clip reports through its LevelGaugeAnimationEvent. Counts in
 * progress are kept in a list, where Stop finds them by their clip player, shows their final value
 * and cancels their wait. Methods that set a number directly have to stop its count first.
 */
namespace Ostra.UI;

/// <summary>The level, its maximum and the limit breaks. Each number can count up.</summary>
public sealed class LevelView : Component
{
    const string Show = "Show", Loop = "Loop", ShowLimitBreak = "Show_02";

    Text _currentLevelText = null!, _maxLevelText = null!, _limitBrakeCountText = null!;
    [States(Show, Loop)]
    ClipPlayer _currentLevelAnimation = null!, _maxLevelAnimation = null!, _limitBreakCountAnimation = null!;
    [States(Show, ShowLimitBreak)]
    ClipPlayer _levelGaugeAnimation = null!;
    LevelGaugeAnimationEvent _currentLevelAnimationEvent = null!, _maxLevelAnimationEvent = null!, _limitBreakCountAnimationEvent = null!;

    /// <summary>A number that is counting up. <see cref="ShowEnd"/> shows its final value.</summary>
    sealed record Counting(ClipPlayer Animation, Action ShowEnd, CancellationTokenSource Wait);
    /// <summary>
    /// Holds at most one entry for each clip player, because CountUp calls Stop for that player
    /// before it adds its own.
    /// </summary>
    readonly List<Counting> _counting = [];

    protected override void OnCreate() =>
        _currentLevelAnimation.RestsOnStop = _maxLevelAnimation.RestsOnStop = _limitBreakCountAnimation.RestsOnStop = true;

    public void Setup(int level, int maxLevel, int limitBreakCount)
    {
        // Stopping writes the final values of running counts, so it has to come before the new
        // numbers are written.
        StopAnimation();
        _currentLevelText.Value = $"{level}";
        _maxLevelText.Value = $"{maxLevel}";
        SetLimitBreakCountText(limitBreakCount);
    }

    public void SetCurrentLevel(int level)
    {
        // Without this, a count still waiting for its clip to report would later replace the level
        // set here.
        Stop(_currentLevelAnimation);
        _currentLevelText.Value = $"{level}";
    }

    /// <summary>Makes numbers that are counting jump to their final values.</summary>
    public void StopAnimation()
    {
        Stop(_currentLevelAnimation);
        Stop(_maxLevelAnimation);
        Stop(_limitBreakCountAnimation);
    }

    public void SetLimitBreakCountText(int count)
    {
        _limitBrakeCountText.Node.Active = count > 0;
        _limitBrakeCountText.Value = $"+{count}";
    }

    /// <param name="loops">Whether the number keeps pulsing afterwards.</param>
    public Task PlayShowCurrentLevel(int before, int after, bool loops) =>
        CountUp(_currentLevelAnimation, _currentLevelAnimationEvent, level => _currentLevelText.Value = $"{level}", before, after, loops);

    public Task PlayShowMaxLevel(int before, int after, bool loops) =>
        CountUp(_maxLevelAnimation, _maxLevelAnimationEvent, level => _maxLevelText.Value = $"{level}", before, after, loops);

    public Task PlayShowLimitBreakCount(int before, int after, bool loops)
    {
        var counting = CountUp(_limitBreakCountAnimation, _limitBreakCountAnimationEvent, SetLimitBreakCountText, before, after, loops);
        // CountUp has already run up to its first await and shown the old count, which hides the
        // text when that is 0. Counting from 0 to 1 therefore needs this line after the call, so
        // that "+0" is visible while the clip starts.
        _limitBrakeCountText.Node.Active = true;
        return counting;
    }

    public void PlayLevelGaugeLevelUp()
    {
        _levelGaugeAnimation.Stop();
        _levelGaugeAnimation.Play(Show);
    }

    public void PlayLevelGaugeLimitBreak() => _levelGaugeAnimation.Play(ShowLimitBreak);

    async Task CountUp(ClipPlayer animation, LevelGaugeAnimationEvent moment, Action<int> show, int before, int after, bool loops)
    {
        Stop(animation);
        show(before);
        using var wait = CancellationTokenSource.CreateLinkedTokenSource(Node.Life);
        // Only the first report changes the number. The subscription ends with this method, so
        // reports during the loop clip have no effect.
        using var change = moment.OnAnimationEvent.Take(1).Subscribe(_ => show(after));
        var entry = new Counting(animation, () => show(after), wait);
        _counting.Add(entry);
        try
        {
            // Stop ends this wait early, which also skips the loop. If the node's life ends
            // instead, the cancellation passes on to the caller.
            await animation.PlayAsTask(Show, wait.Token);
            if (loops) animation.Play(Loop);
        }
        catch (OperationCanceledException) when (!Node.Life.IsCancellationRequested)
        {
            // Stop() has cancelled the wait, and has already shown the final value.
        }
        finally
        {
            // Leaves the list before the using declarations dispose the wait, so Stop can't find
            // an entry whose source is already disposed.
            _counting.Remove(entry);
        }
    }

    void Stop(ClipPlayer animation)
    {
        animation.Stop();
        // The array is a copy, as the loop removes entries from the list it was filtered from.
        foreach (var entry in _counting.Where(entry => entry.Animation == animation).ToArray())
        {
            _counting.Remove(entry);
            entry.ShowEnd();
            entry.Wait.Cancel();
        }
    }
}
