using Ostra.Stores;

namespace Ostra.OutGame.Gacha;

/// <summary>Asks before a draw at a festival, unless it is free.</summary>
public sealed class FesGachaPlayConfirmPopup : PlayConfirmPopup
{
    public void Setup(FesGachaPlayConfirmDto confirm) => Setup(GachaPayment.Of(confirm));
}
