/*
 * Fills a popup with two tabs from a finished simulation: tab 0 for the normal slots, tab 1 for
 * the guaranteed ones. Setup writes both captions at once but leaves the rate lists until the
 * opening animation has ended. Show then switches a caption and its list together.
 */
using Ostra.OutGame.Gacha;
using Shared.Audio;

namespace Ostra.Debugging;

/// <summary>Shows the result of many simulated draws, with guaranteed slots apart from normal ones.</summary>
public sealed class GachaDebugOutput : ChoicePopup
{
    TabStrip _tabs = null!;
    Text _normalAttentionText = null!, _fixAttentionText = null!;
    GachaRatePanelView _normalRatePanelView = null!, _fixRatePanelView = null!;

    public void Setup(GachaSimulation drawn)
    {
        var header = $"GachaDetailId:{drawn.GachaDetailId} ガチャ試行回数:{drawn.PlayCount}\n";
        _normalAttentionText.Value = header + $"NormalGroupId:{drawn.Normal.GroupId} 通常枠試行回数:{drawn.Normal.Draws}";
        _fixAttentionText.Value = header + $"FixGroupId:{drawn.Fix.GroupId} 確定枠試行回数:{drawn.Fix.Draws}";
        // Take(1) fills the lists once, even if the end of the animation is signalled again.
        OnShowAnimeEnd.Take(1).Subscribe(_ =>
        {
            _normalRatePanelView.Setup(drawn.Normal.Rates, "gacha_detail_description_offer_ratio");
            _fixRatePanelView.Setup(drawn.Fix.Rates, "gacha_detail_description_confirm_ratio");
        }).AddTo(this);
        _tabs.Opened.Subscribe(Show).AddTo(this);
        Show(0);
        _closeButton.Setup(SoundCatalogue.Se.Close);
        Setup(useDefaultButtonSE: true);
    }

    void Show(int tab)
    {
        // A tab index other than 0 or 1 would hide both pairs.
        _normalRatePanelView.Node.Active = _normalAttentionText.Node.Active = tab == 0;
        _fixRatePanelView.Node.Active = _fixAttentionText.Node.Active = tab == 1;
    }
}
