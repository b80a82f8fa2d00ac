using Shared.Audio;

namespace Ostra.OutGame.Gacha;

public enum GachaDetailTab { Detail = 0, Rate = 1, FixRate = 2 }

/// <summary>Shows the couriers and keepsakes that a gacha advertises, and the chance of each result.</summary>
public sealed class GachaDetailPopup : ClosePopup
{
    TabStrip _tabs = null!;
    Node _fixRateToggle = null!, _loadingUI = null!;
    GachaDetailPanelView _detailPanelView = null!;
    GachaRatePanelView _ratePanelView = null!, _fixRatePanelView = null!;

    /// <param name="fixRates">The chances in the guaranteed draw; empty if there is none.</param>
    public void Setup(IReadOnlyList<CharacterSummaryDto> pickups, IReadOnlyList<GachaRateRowDto> rates,
        IReadOnlyList<GachaRateRowDto> fixRates)
    {
        _loadingUI.Active = true;
        _fixRateToggle.Active = fixRates.Count > 0;
        _tabs.Opened.Subscribe(tab => Show((GachaDetailTab)tab)).AddTo(this);
        Show(GachaDetailTab.Detail);
        _closeButton.Setup(SoundCatalogue.Se.Close);
        _closeButton.OnClickOnce.Subscribe(_ => Hide()).AddTo(this);
        // Fill the lists only now: long ones would make the popup's animation stutter.
        OnShowAnimeEnd.Take(1).Subscribe(_ =>
        {
            _detailPanelView.Setup(pickups);
            _ratePanelView.Setup(rates, "gacha_detail_description_offer_ratio");
            if (fixRates.Count > 0) _fixRatePanelView.Setup(fixRates, "gacha_detail_description_confirm_ratio");
            _loadingUI.Active = false;
        }).AddTo(this);
        Setup(useDefaultButtonSE: true);
    }

    void Show(GachaDetailTab tab)
    {
        _detailPanelView.Node.Active = tab == GachaDetailTab.Detail;
        _ratePanelView.Node.Active = tab == GachaDetailTab.Rate;
        _fixRatePanelView.Node.Active = tab == GachaDetailTab.FixRate && _fixRateToggle.Active;
    }
}

/// <summary>The couriers and keepsakes that a gacha advertises.</summary>
public sealed class GachaDetailPanelView : Component
{
    Place _contentRoot = null!;
    Text _descriptionText = null!;

    public void Setup(IReadOnlyList<CharacterSummaryDto> pickups)
    {
        foreach (var pickup in pickups) DetailSheets.Add(pickup, _contentRoot.Node);
        _descriptionText.Value = CommonTexts.GetText("gacha_detail_description_detail");
    }
}
