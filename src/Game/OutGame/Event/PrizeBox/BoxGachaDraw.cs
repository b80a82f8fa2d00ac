using Ostra.Stores;

namespace Ostra.OutGame.Event;

/// <summary>Draws from a prize box, for both of its screens.</summary>
static class BoxGachaDraw
{
    static BoxGachaStore Store => BoxGachaStore.Instance;

    public static int Cost => Store.BoxGachaCost?.CostItemVal ?? 0;

    /// <summary>How many can be drawn at once now.</summary>
    public static int PlayableCount(PrizeBoxEvent box) =>
        BoxGachaMath.PlayableCount(EventPoints.Of(box.Kind, box.EventId).CurrentValue, Cost, Store.RemainingSlots.CurrentValue.Count,
            Store.BoxGachaCost?.MaxPlayableAtOnce ?? 1);

    /// <returns>Whether the player said yes and the prizes are drawn.</returns>
    public static async Task<bool> AskAndDrawAsync(PrizeBoxEvent box, int count)
    {
        var provider = AppServices.PopupProvider;
        BoxGachaPlayConfirmPopup popup = box.Kind == EventKind.Raid ? provider.Provide<RaidEventBoxGachaPlayConfirmPopup>()
            : provider.Provide<MarathonEventBoxGachaPlayConfirmPopup>();
        if (!await popup.AskAsync(EventPoints.Of(box.Kind, box.EventId).CurrentValue, Cost * count,
            ResourceLoader.LoadBoxGachaSubImage(box.BoxGachaId), isOver: box.Phase != EventPhase.Open)) return false;
        try
        {
            await BoxGachaActions.DrawForPointsAsync(box.Kind, box.EventId, count);
        }
        catch (GiftBoxFallbackException waiting)
        {
            await waiting.ShowAsync();
        }
        return true;
    }
}
