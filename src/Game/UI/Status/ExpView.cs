namespace Ostra.UI;

/// <summary>The gauge of experience, with what is missing for the next level.</summary>
public sealed class ExpView : Component
{
    Image _expGauge = null!;

    /// <summary>Shows the experience that the selected items would add. Null on screens without items.</summary>
    Image? _reserveExpGauge;
    [States("Show", "Show_02")]
    ClipPlayer _effect = null!;
    Text _remainExpView = null!;
    Node _maxExpView = null!;
    Node _remainPrefixExpView = null!;

    /// <param name="exp">All experience ever earned. The two thresholds are such totals, too.</param>
    /// <param name="digits">Limits the missing experience that is shown to one digit more than this: 6 allows up to 9,999,999.</param>
    public void Setup(int exp, int levelExp, int nextLevelExp, bool isMax, int digits)
    {
        ShowGauge(isMax || nextLevelExp == levelExp ? 1 : (float)(exp - levelExp) / (nextLevelExp - levelExp), 0);
        ShowRemaining(exp == nextLevelExp, Math.Min(nextLevelExp - exp, (long)Math.Pow(10, digits + 1) - 1));
    }

    /// <param name="reserved">
    /// The preview with the selected items. Also measured from the start of the gauge, so it is only visible where it exceeds <paramref name="current"/>.
    /// </param>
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

    /// <summary>Hides the label for the highest level, while the gauge is still on its way there.</summary>
    public void HideMax() => _maxExpView.Active = false;

    public void PlayShowCurrentLevel() => _effect.Play("Show");
    public void PlayShowLimitBreakCurrentLevel() => _effect.Play("Show_02");
}
