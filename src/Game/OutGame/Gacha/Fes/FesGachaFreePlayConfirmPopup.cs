using Ostra.Stores;

namespace Ostra.OutGame.Gacha;

/// <summary>Asks before a festival's free draw.</summary>
public sealed class FesGachaFreePlayConfirmPopup : FreePlayConfirmPopup
{
    public void Setup(FesGachaPlayConfirmDto confirm) => Setup(GachaPayment.Of(confirm), confirm.LimitCount - confirm.PlayedCount);
}
