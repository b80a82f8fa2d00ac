/*
 * Fills the screen for one keepsake from a SupportCardStatusDto. Setup passes each value to its
 * part, with the two small text cells at the end of the file taking the effect and the story. The
 * level, experience and power parts are exposed so that other code can animate them, and ShowExp
 * refreshes only the gauge.
 */
namespace Ostra.UI;

/// <summary>Everything about one keepsake: what it does, and the story it comes from.</summary>
public sealed class SupportCardStatusView : Component
{
    const int ExpDigits = 6;

    Text _cardName = null!;
    RarityView _rarityView = null!;
    LevelView _levelView = null!;
    ExpView _expView = null!;
    PowerCellView _powerCellView = null!;
    CardEffectCellView _cardEffectCellView = null!;

    /// <summary>Null on upgrade screens.</summary>
    EpisodeCellView? _episodeCellView;

    public LevelView LevelView => _levelView;
    public ExpView ExpView => _expView;
    public PowerCellView PowerCellView => _powerCellView;

    public void Setup(SupportCardStatusDto status)
    {
        _cardName.Value = status.Name;
        _rarityView.SetRarity(status.Rarity);
        _levelView.Setup(status.Level, status.MaxLevel, status.LimitBreakCount);
        ShowExp(status);
        _powerCellView.Setup(status.Power);
        _cardEffectCellView.Setup(status.EffectText);
        _episodeCellView?.Setup(status.EpisodeText);
    }

    /// <summary>
    /// NextExp is passed as the start of the gauge and TotalExp as its end. With 100, 300 and an
    /// Exp of 150, a quarter is filled and 150 is shown as missing.
    /// </summary>
    public void ShowExp(SupportCardStatusDto status) =>
        _expView.Setup(status.Exp, status.NextExp, status.TotalExp, status.Level == status.MaxLevel, ExpDigits);
}

/// <summary>What a keepsake does.</summary>
public sealed class CardEffectCellView : Component
{
    Text _desc = null!;

    public void Setup(string description) => _desc.Value = description;
}

/// <summary>The story that a keepsake reminds of.</summary>
public sealed class EpisodeCellView : Component
{
    Text _desc = null!;

    public void Setup(string description) => _desc.Value = description;
}
