namespace Ostra.OutGame.Character;

/// <summary>Shows what a limit break would change in the displayed numbers, and afterwards animates the actual change.</summary>
sealed class LimitBreakNumbers(LevelView levels, ExpView exp, PowerCellView power)
{
    (int MaxLevel, int Count) _current, _shown;
    (int UniqId, int Count) _celebrated;

    /// <summary>
    /// Whether these numbers are the result of the last limit break. The list then requests
    /// them once more, but showing them again would cut their animation short.
    /// </summary>
    public bool AreRisingTo(int uniqId, int count) => _celebrated == (uniqId, count);

    /// <summary>Takes these as the current numbers, without animating them.</summary>
    public void SetCurrent(int uniqId, int maxLevel, int count)
    {
        _current = _shown = (maxLevel, count);
        _celebrated = (uniqId, -1);
    }

    public void Preview(int maxLevel, int count, PowerDto? newPower)
    {
        _celebrated.Count = -1;
        levels.StopAnimation();
        if (count > _current.Count)
        {
            var before = _shown;
            levels.Node.Run(() => levels.PlayShowMaxLevel(before.MaxLevel, maxLevel, loops: true));
            levels.Node.Run(() => levels.PlayShowLimitBreakCount(before.Count, count, loops: true));
        }
        else levels.SetLimitBreakCountText(count);
        power.Preview(newPower);
        _shown = (maxLevel, count);
    }

    /// <returns>How many limits were broken.</returns>
    public int Fix(int maxLevel, int count, PowerDto? now)
    {
        var before = _current;
        levels.Node.Run(() => levels.PlayShowMaxLevel(before.MaxLevel, maxLevel, loops: false));
        levels.Node.Run(() => levels.PlayShowLimitBreakCount(before.Count, count, loops: false));
        levels.PlayLevelGaugeLimitBreak();
        exp.PlayShowLimitBreakCurrentLevel();
        power.FixPower(now);
        _current = _shown = (maxLevel, count);
        _celebrated.Count = count;
        return count - before.Count;
    }
}
