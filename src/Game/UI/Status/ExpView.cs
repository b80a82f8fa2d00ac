namespace Ostra.UI;

/// <summary>The gauge of experience, with what is missing for the next level.</summary>
public sealed class ExpView : Component
{
    Image _expGauge = null!;

    /// <summary>What items would add, where some can be given.</summary>
    Image? _reserveExpGauge;
    [States("Show", "Show_02")]
    ClipPlayer _effect = null!;
    Text _remainExpView = null!;
    Node _maxExpView = null!;
    Node _remainPrefixExpView = null!;

    /// <param name="exp">All that was ever earned, like the two thresholds.</param>
    /// <param name="digits">The largest number shown has one more.</param>
    public void Setup(int exp, int levelExp, int nextLevelExp, bool isMax, int digits)
    {
        ShowGauge(isMax || nextLevelExp == levelExp ? 1 : (float)(exp - levelExp) / (nextLevelExp - levelExp), 0);
        ShowRemaining(exp == nextLevelExp, Math.Min(nextLevelExp - exp, (long)Math.Pow(10, digits + 1) - 1));
    }

    /// <param name="reserved">From the start as well, so it only shows beyond the other.</param>
    public void ShowGauge(float current, float reserved)
    {
        _expGauge.Fill = current;
        if (_reserveExpGauge is not null) _reserveExpGauge.Fill = reserved;
    }

    public void ShowRemaining(bool isMax, long remaining)
    {
        _maxExpView.Active = isMax;
        _remainExpView.Node.Active = _remainPrefixExpView.Active = !isMax;
        _remainExpView.Value = $"{remaining:N0}";
    }

    /// <summary>While the gauge still runs there nobody is at the highest level.</summary>
    public void HideMax() => _maxExpView.Active = false;

    public void PlayShowCurrentLevel() => _effect.Play("Show");
    public void PlayShowLimitBreakCurrentLevel() => _effect.Play("Show_02");
}
