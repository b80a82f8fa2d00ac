using Ostra.Stores;

namespace Ostra.Nuts.InGame;

/// <summary>Whether the player has a pass that skips films and allows more.</summary>
static class GoldPass
{
    public static bool IsActive => VipPassStore.Instance.CanSkipAds;

    /// <summary>One was bought just now.</summary>
    public static Observable<Unit> Bought =>
        VipPassStore.Instance.PurchaseRegistered.Select(_ => Unit.Default)
            .Merge(VipPassStore.Instance.ShopPurchaseRegistered.Select(_ => Unit.Default));
}
