using Ostra.Stores;

namespace Ostra.Nuts.InGame;

/// <summary>Whether the player has a pass, which skips ads and raises the daily limits.</summary>
static class GoldPass
{
    public static bool IsActive => VipPassStore.Instance.CanSkipAds;

    /// <summary>Published when the player has bought a pass.</summary>
    public static Observable<Unit> Bought =>
        VipPassStore.Instance.PurchaseRegistered.Select(_ => Unit.Default)
            .Merge(VipPassStore.Instance.ShopPurchaseRegistered.Select(_ => Unit.Default));
}
