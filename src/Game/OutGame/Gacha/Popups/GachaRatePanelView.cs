namespace Ostra.OutGame.Gacha;

/// <summary>Everything that one draw can bring, by rarity.</summary>
public sealed class GachaRatePanelView : Component
{
    Text _rarity3Text = null!, _rarity2Text = null!, _rarity1Text = null!, _descriptionText = null!;
    Template _rateCell = null!;

    /// <summary>One for each rarity, the rarest first.</summary>
    Place[] _rateContainers = [];

    /// <param name="description">Key of the text that explains the numbers.</param>
    public void Setup(IReadOnlyList<GachaRateRowDto> rates, string description)
    {
        Text[] totals = [_rarity1Text, _rarity2Text, _rarity3Text];
        foreach (var container in _rateContainers) container.Node.Active = false;
        foreach (var group in rates.Where(rate => rate.Rarity >= 1 && rate.Rarity <= _rateContainers.Length).GroupBy(rate => rate.Rarity))
        {
            var container = _rateContainers[^group.Key].Node;
            container.Active = true;
            totals[group.Key - 1].Value = Format(Math.Min(group.Where(rate => !rate.IsOfStampCard).Sum(rate => rate.Percent), 100));
            foreach (var rate in group) _rateCell.Create<GachaRateCellView>(container).Setup(rate);
        }
        _descriptionText.Value = CommonTexts.GetText(description);
    }

    /// <summary>Formats a chance with up to three decimals, and without zeros at the end.</summary>
    public static string Format(float percent) => TextFormat.Percent(TextFormat.FormatDecimal(percent, "0.###"));
}

/// <summary>One thing and its chance.</summary>
public sealed class GachaRateCellView : Component
{
    ThumbView _thumbView = null!;
    Text _nameText = null!, _rateText = null!, _kindText = null!;

    public void Setup(GachaRateRowDto rate)
    {
        _thumbView.Setup(rate.ItemType, rate.UniqId, rate.Rarity);
        _nameText.Value = rate.Text;
        _rateText.Value = GachaRatePanelView.Format(rate.Percent);
        _kindText.Value = rate.ItemType switch
        {
            _ when rate.IsOfStampCard => LocalizedText.Get("label-gacha-stamp-popup-title"),
            ItemType.Character => LocalizedText.Get("gacha-rate-cell-view-character-item-type"),
            ItemType.SupportCard => LocalizedText.Get("gacha-rate-cell-view-support-card-item-type"),
            _ => "",
        };
    }
}
