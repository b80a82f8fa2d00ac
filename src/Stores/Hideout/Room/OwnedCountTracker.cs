namespace Ostra.Stores;

/// <summary>Counts how many more copies of each element can be placed.</summary>
public sealed class OwnedCountTracker(LayoutModel room, LayoutStaging staging)
{
    public Signal<OwnedLayoutElement> OwnedCountChanged { get; } = new();

    /// <summary>Updates the count. Call this after an element of this kind was picked up, put down or removed.</summary>
    public void Recount(ILayoutElementView element)
    {
        if (room.FindOwned(element.Category.ToResource(), element.ResourceId) is not { } owned) return;
        owned.RemainingCount = Math.Max(0, owned.OwnedResource.MaxPlaced - CountPlaced(element) - (staging.IsStaged(element) ? 1 : 0));
        OwnedCountChanged.Publish(owned);
    }

    public int CountPlaced(ILayoutElementView element) =>
        room.PlacedElements.GetValueOrDefault(element.Category.ToResource())?.Count(placed => placed.View.ResourceId == element.ResourceId) ?? 0;
}
