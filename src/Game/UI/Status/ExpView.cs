namespace Ostra.UI;

/// <summary>The gauge of experience, with what is missing for the next level.</summary>
public sealed class ExpView : Component
{
    Image _expGauge = null!;
    [States("Show", "Show_02")]
    ClipPlayer _effect = null!;
    Text _remainExpView = null!;
    Node _maxExpView = null!;
    Node _remainPrefixExpView = null!;

    /// <param name="exp">All that was ever earned, like the two thresholds.</param>
    /// <param name="digits">The largest number shown has one more.</param>
    public void Setup(int exp, int levelExp, int nextLevelExp, bool isMax, int digits)
    {
        var isFull = exp == nextLevelExp;
        _expGauge.Fill = isMax || nextLevelExp == levelExp ? 1 : (float)(exp - levelExp) / (nextLevelExp - levelExp);
        _maxExpView.Active = isFull;
        _remainExpView.Node.Active = _remainPrefixExpView.Active = !isFull;
        _remainExpView.Value = $"{Math.Min(nextLevelExp - exp, (long)Math.Pow(10, digits + 1) - 1)}";
    }

    public void PlayShowCurrentLevel() => _effect.Play("Show");
    public void PlayShowLimitBreakCurrentLevel() => _effect.Play("Show_02");
}
