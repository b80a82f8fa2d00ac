using Ostra.Stores;

namespace Ostra.OutGame.Gacha;

/// <summary>Before the free draw of a festival.</summary>
public sealed class FesGachaFreePlayConfirmPopup : FreePlayConfirmPopup
{
    public void Setup(FesGachaPlayConfirmDto confirm) => Setup(GachaPayment.Of(confirm), confirm.LimitCount - confirm.PlayedCount);
}
