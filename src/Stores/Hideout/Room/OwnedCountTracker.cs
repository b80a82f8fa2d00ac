namespace Ostra.Stores;

/// <summary>Knows how many more of each thing may be placed.</summary>
public sealed class OwnedCountTracker(LayoutModel room, LayoutStaging staging)
{
    public Signal<OwnedLayoutElement> OwnedCountChanged { get; } = new();

    /// <summary>Comes after one of its kind was taken in hand, put down or away.</summary>
    public void Recount(ILayoutElementView element)
    {
        if (room.FindOwned(element.Category.ToResource(), element.ResourceId) is not { } owned) return;
        owned.RemainingCount = Math.Max(0, owned.OwnedResource.MaxPlaced - CountPlaced(element) - (staging.IsStaged(element) ? 1 : 0));
        OwnedCountChanged.Publish(owned);
    }

    public int CountPlaced(ILayoutElementView element) =>
        room.PlacedElements.GetValueOrDefault(element.Category.ToResource())?.Count(placed => placed.View.ResourceId == element.ResourceId) ?? 0;
}
