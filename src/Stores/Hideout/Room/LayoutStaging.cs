/*
 * Decides whether one more element may join the room, and publishes which element is in hand.
 * CheckStagingOf compares the owned count and the limits with the room's placed elements and
 * changes nothing. Stage and Unstage don't call it, so the caller has to check first.
 */
namespace Ostra.Stores;

public enum StagingRejectReason { None = 0, OverOwnedCount = 1, LimitOverLayoutCount = 2 }

/// <summary>Whether one more element can be added to the room.</summary>
public sealed record StagingResult(StagingRejectReason Reason)
{
    public bool IsOk => Reason == StagingRejectReason.None;
}

public enum StagingKind { None = 0, Staging = 1, UnStaging = 2 }
public sealed record StagingEvent(ILayoutElementView View, StagingKind Kind);

/// <summary>Keeps track of the element in the player's hand, which isn't part of the room yet.</summary>
public sealed class LayoutStaging(LayoutModel room)
{
    readonly ReactiveProperty<StagingEvent?> _staging = new();
    /// <summary>
    /// Zero means unlimited, so until Initialize is called only the owned count can refuse an
    /// element.
    /// </summary>
    LayoutLimits _limits = new(0, 0);

    public ReadOnlyReactiveProperty<StagingEvent?> Staging => _staging;

    public void Initialize(LayoutLimits limits) => _limits = limits;

    public StagingResult CheckStagingOf(OwnedLayoutElement target)
    {
        var isPlaced = Placed(target.Category)
            .Exists(placed => placed.OwnedLayoutElement.OwnedResource.ResourceId == target.OwnedResource.ResourceId);
        if (isPlaced && target.RemainingCount < 1) return new(StagingRejectReason.OverOwnedCount);
        // Couriers and costumes share one limit: with MaxCharacters 5, 3 couriers and 2 costumes
        // count as 5, and the next is refused.
        var (limit, count) = target.Category == HideoutResourceCategory.Furniture
            ? (_limits.MaxFurnitures, Placed(HideoutResourceCategory.Furniture).Count)
            : (_limits.MaxCharacters, Placed(HideoutResourceCategory.Character).Count + Placed(HideoutResourceCategory.AnotherCostume).Count);
        return new(limit >= 1 && count >= limit ? StagingRejectReason.LimitOverLayoutCount : StagingRejectReason.None);
    }

    /// <summary>
    /// Backgrounds have no list in the room and end in the exception, as does every category before
    /// the room is initialized.
    /// </summary>
    List<PlacedElement> Placed(HideoutResourceCategory category) => room.PlacedElements.GetValueOrDefault(category)
        ?? throw new NotSupportedException("ステージングはキャラと家具だけの想定 (only couriers and furniture can be staged)");

    public void Stage(ILayoutElementView element) => _staging.Value = new(element, StagingKind.Staging);
    /// <summary>
    /// Keeps the view in the event, so subscribers learn which element was let go.
    /// </summary>
    public void Unstage(ILayoutElementView element) => _staging.Value = new(element, StagingKind.UnStaging);
    public bool IsStaged(ILayoutElementView element) =>
        _staging.Value is { Kind: StagingKind.Staging } staged && ReferenceEquals(staged.View, element);
}
