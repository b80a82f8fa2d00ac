/*
 * Fills in its texts, sets up the pass button and requests the pass set before the base class's
 * `Setup` runs. The texts don't depend on owning a pass, so it doesn't listen for a purchase.
 */
using Ostra.OutGame.Map;
using Ostra.Stores;

namespace Ostra.Nuts.InGame;

/// <summary>Explains what a pass brings in the nut puzzle.</summary>
public sealed class NutsInGameTopVipConfirmPopup : ClosePopup
{
    MapGoldPassView _vipButton = null!;
    Text _title = null!, _description = null!;

    public void Setup()
    {
        _title.Value = LocalizedText.Get("mini-nuts-in-game-top-vip-confirm-popup-title");
        _description.Value = CommonTexts.GetText("minigame_nuts_ingame_top_vip_purchase_confirm_popup_description");
        _vipButton.Setup();
        EventBus.Instance.Publish(new RequestVipPassSetAction());
        Setup(useDefaultButtonSE: true);
    }
}
