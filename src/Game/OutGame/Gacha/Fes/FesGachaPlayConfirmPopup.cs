using Ostra.Stores;

namespace Ostra.OutGame.Gacha;

/// <summary>Before a draw at a festival.</summary>
public sealed class FesGachaPlayConfirmPopup : PlayConfirmPopup
{
    public void Setup(FesGachaPlayConfirmDto confirm) => Setup(GachaPayment.Of(confirm));
}
