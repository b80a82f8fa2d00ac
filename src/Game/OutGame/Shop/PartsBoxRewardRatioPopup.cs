using Ostra.OutGame.Gacha;

namespace Ostra.OutGame.UI.Popup;

/// <summary>What a box of bike parts may hold, and how likely each part is.</summary>
public sealed class PartsBoxRewardRatioPopup : ClosePopup
{
    TabStrip _tabs = null!;
    Node _ratioDetailParent = null!, _loadingUI = null!;
    Template _ratioDetail = null!, _rateCell = null!;

    /// <param name="fixRates">The chances for the guaranteed part; empty if there is none.</param>
    public void Setup(IReadOnlyList<GachaRateRowDto> rates, IReadOnlyList<GachaRateRowDto> fixRates)
    {
        _tabs.Node.Active = fixRates.Count > 0;
        // The player can open the other tab before the popup's animation has ended.
        OnShowAnimeEnd.Merge(_tabs.Opened.AsUnitObservable()).Subscribe(_ => Fill(_tabs.Current == 0 ? rates : fixRates)).AddTo(this);
        Setup(useDefaultButtonSE: true);
    }

    void Fill(IReadOnlyList<GachaRateRowDto> rates)
    {
        _loadingUI.Active = false;
        foreach (var old in _ratioDetailParent.Children.ToArray()) old.Destroy();
        foreach (var same in rates.GroupBy(rate => rate.Rarity))
        {
            _ratioDetail.Create<PartsGachaRarityCellView>(_ratioDetailParent).Setup(same.Key, same.Sum(rate => rate.Percent));
            foreach (var rate in same) _rateCell.Create<PartsGachaRateCellView>(_ratioDetailParent).Setup(rate);
        }
        _ratioDetailParent.Above<ScrollArea>()!.Offset = default;
    }
}

/// <summary>The chance for all parts with the same number of stars together.</summary>
public sealed class PartsGachaRarityCellView : Component
{
    RarityView _rarityCell = null!;
    Text _rateText = null!;

    public void Setup(int rarity, float rate)
    {
        _rarityCell.SetRarity(rarity);
        _rateText.Value = GachaRatePanelView.Format(rate);
    }
}

public sealed class PartsGachaRateCellView : Component
{
    Thumb _thumbView = null!;
    Text _nameText = null!, _rateText = null!;

    public void Setup(GachaRateRowDto rate)
    {
        _thumbView.Setup(rate.ItemType, rate.UniqId, ThumbFrames.Of(rate.ItemType, rate.Rarity));
        _nameText.Value = rate.Text;
        _rateText.Value = GachaRatePanelView.Format(rate.Percent);
    }
}
