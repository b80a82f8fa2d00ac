/*
 * Shows the measured shares of simulated bike parts next to the expected ones, in one tab for
 * normal slots and one for guaranteed ones. The popup hands each PartsStatistics with its caption
 * to a panel. The panel writes the share of each rarity, then fills one list with parts of all
 * rarities and one list per rarity, with a cell for each drawn part.
 */
using Ostra.OutGame.Gacha;
using Shared.Audio;

namespace Ostra.Debugging;

/// <summary>Shows the result of many simulated boxes of bike parts, with guaranteed slots apart from normal ones.</summary>
public sealed class PartsBoxGachaDebugOutput : ClosePopup
{
    TabStrip _tabs = null!;
    PartsBoxGachaRatePanelView _normalRatePanelView = null!, _fixRatePanelView = null!;

    public void Setup(PartsStatistics normal, PartsStatistics fix, int shopPackId, int gachaId, int playCount)
    {
        var header = $"shop_pack_id={shopPackId} gacha_id={gachaId} 試行回数={playCount}\n";
        _normalRatePanelView.Setup(normal, header + $"パーツ数={normal.Total} (通常枠)");
        _fixRatePanelView.Setup(fix, header + $"パーツ数={fix.Total} (確定枠)");
        _tabs.Opened.Subscribe(Show).AddTo(this);
        Show(0);
        _closeButton.Setup(SoundCatalogue.Se.Close);
        Setup(useDefaultButtonSE: true);
    }

    void Show(int tab)
    {
        _normalRatePanelView.Node.Active = tab == 0;
        _fixRatePanelView.Node.Active = tab == 1;
    }
}

/// <summary>Shows each rarity's share, then each part's share of all parts and of its rarity, with the expected values in brackets.</summary>
public sealed class PartsBoxGachaRatePanelView : Component
{
    Text _rarity5Text = null!, _rarity4Text = null!, _rarity3Text = null!, _rarity2Text = null!, _rarity1Text = null!;
    Text _descriptionText = null!;
    Template _rateCell = null!;
    Node _allRateContainer = null!;

    /// <summary>One container per rarity, the most common first.</summary>
    Node[] _rateContainer = [];

    public void Setup(PartsStatistics drawn, string caption)
    {
        _descriptionText.Value = (caption == "" ? "" : caption + "\n") + $"パーツ数(母数)={drawn.Total}";
        // Index i stands for rarity i + 1, so the order of the texts matters. A part with an
        // unknown id has rarity 0: it counts in the total but in none of these texts.
        foreach (var (i, text) in new[] { _rarity1Text, _rarity2Text, _rarity3Text, _rarity4Text, _rarity5Text }.Index())
        {
            var (count, expected) = Sum(drawn.Parts.Where(part => part.Rarity == i + 1));
            text.Value = GachaRatePanelView.Format(Percent(count, drawn.Total)) + (expected > 0
                ? $"\n<size=12>({GachaRatePanelView.Format(expected)})</size>" : "");
        }
        // Expected values are already percentages of all parts, so 100 leaves them unchanged.
        Fill(_allRateContainer, drawn.Parts, drawn.Total, 100);
        foreach (var (i, container) in _rateContainer.Index())
        {
            SimulatedPart[] parts = [.. drawn.Parts.Where(part => part.Rarity == i + 1)];
            var (count, expected) = Sum(parts);
            container.Active = count > 0;
            // Within a rarity both shares are relative to it: 5 of 20 drawn gives 25, and an
            // expected 2 out of 8 also gives 25.
            Fill(container, parts, count, expected);
        }
    }

    static (int Count, float Expected) Sum(IEnumerable<SimulatedPart> parts) =>
        (parts.Sum(part => part.Count), parts.Sum(part => part.Expected ?? 0));
    /// <summary>
    /// Without draws the share is 0 instead of NaN.
    /// </summary>
    static float Percent(int count, int total) => total < 1 ? 0 : 100f * count / total;

    /// <param name="expectedTotal">The expected percentage of all these parts together.</param>
    void Fill(Node container, IReadOnlyList<SimulatedPart> parts, int total, float expectedTotal)
    {
        // Setup can run again, so the old cells go first. The array finishes the search before
        // anything is destroyed.
        foreach (var old in container.All<DebugPartsGachaRateCellView>(inactive: true).ToArray()) old.Node.Destroy();
        // Parts that were never drawn get no cell, though their expected share still counts in
        // expectedTotal.
        foreach (var part in parts.Where(part => part.Count > 0).OrderByDescending(part => part.Count))
            _rateCell.Create<DebugPartsGachaRateCellView>(container)
                .Setup($"{part.Name} （{part.PartId}）", Percent(part.Count, total), part.Expected / expectedTotal * 100);
    }
}

public sealed class DebugPartsGachaRateCellView : Component
{
    Text _nameText = null!, _rateText = null!;

    public void Setup(string name, float observed, float? expected)
    {
        _nameText.Value = name;
        // A null expected value, for a part outside the published rates, leaves out the brackets;
        // 0 keeps them.
        _rateText.Value = GachaRatePanelView.Format(observed) + (expected is { } percent ? $"({GachaRatePanelView.Format(percent)})" : "");
    }
}
