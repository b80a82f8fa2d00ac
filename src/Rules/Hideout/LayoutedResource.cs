namespace Ostra;

/// <summary>An item that is placed in a room.</summary>
public abstract class LayoutedResource(OwnedResource owned)
{
    public OwnedResource Owned { get; } = owned;
}

/// <param name="layoutId">Identifies the item in the room.</param>
/// <param name="parentLayoutId">The id of the seat that the courier is on, which is a group of cells; empty if they are on the ground.</param>
/// <param name="anchorIndex">The item's cell in the grid.</param>
public sealed class LayoutedCharacter(OwnedCharacter owned, string layoutId, string parentLayoutId, CellIndex anchorIndex,
    string poseState) : LayoutedResource(owned)
{
    public new OwnedCharacter Owned { get; } = owned;
    public string LayoutId { get; } = layoutId;
    public string ParentLayoutId { get; } = parentLayoutId;
    public CellIndex AnchorIndex { get; } = anchorIndex;
    public string PoseState { get; } = poseState;
}

public sealed class LayoutedAnotherCostume(OwnedAnotherCostume owned, string layoutId, string parentLayoutId, CellIndex anchorIndex,
    string poseState) : LayoutedResource(owned)
{
    public new OwnedAnotherCostume Owned { get; } = owned;
    public string LayoutId { get; } = layoutId;
    public string ParentLayoutId { get; } = parentLayoutId;
    public CellIndex AnchorIndex { get; } = anchorIndex;
    public string PoseState { get; } = poseState;
}

public sealed class LayoutedFurniture(OwnedFurniture owned, string layoutId, CellIndex anchorIndex) : LayoutedResource(owned)
{
    public new OwnedFurniture Owned { get; } = owned;
    public string LayoutId { get; } = layoutId;
    public CellIndex AnchorIndex { get; } = anchorIndex;
}

public sealed class LayoutedBackground(OwnedBackground owned) : LayoutedResource(owned);

/// <summary>An owned thing as the editor offers it.</summary>
/// <param name="remainingCount">How many more may be placed.</param>
public sealed class OwnedLayoutElement(OwnedResource owned, int remainingCount)
{
    public HideoutResourceCategory Category => OwnedResource.Category;
    public OwnedResource OwnedResource { get; set; } = owned;
    public int RemainingCount { get; set; } = remainingCount;

    public OwnedCharacter? Character => OwnedResource as OwnedCharacter;
    public OwnedFurniture? Furniture => OwnedResource as OwnedFurniture;
    public OwnedBackground? Background => OwnedResource as OwnedBackground;
    public OwnedAnotherCostume? AnotherCostume => OwnedResource as OwnedAnotherCostume;
}

/// <summary>One entry of a layout.</summary>
public sealed record LayoutedElement(LayoutedResource Layouted, OwnedLayoutElement OwnedLayoutElement)
{
    public HideoutResourceCategory Category => Layouted.Owned.Category;
    public int ResourceId => Layouted.Owned.ResourceId;
    public LayoutedCharacter? Character => Layouted as LayoutedCharacter;
    public LayoutedFurniture? Furniture => Layouted as LayoutedFurniture;
    public LayoutedBackground? Background => Layouted as LayoutedBackground;
    public LayoutedAnotherCostume? AnotherCostume => Layouted as LayoutedAnotherCostume;
}

/// <summary>A whole room.</summary>
public sealed record LayoutSet(IReadOnlyList<LayoutedElement> Characters, IReadOnlyList<LayoutedElement> Furnitures,
    LayoutedElement Background, IReadOnlyList<LayoutedElement> AnotherCostumes)
{
    /// <summary>Creates an empty room with the default background.</summary>
    public static LayoutSet CreateDefault()
    {
        var wall = new OwnedBackground(1, 1, 1, isCognized: true, "default", TimeUtility.Now);
        return new([], [], new(new LayoutedBackground(wall), new(wall, 1)), []);
    }
}

/// <summary>Tells which element a view shows.</summary>
public sealed class LayoutElementIdentify(string layoutId, OwnedLayoutElement ownedLayoutElement)
{
    public string LayoutId { get; set; } = layoutId;
    public LayoutElementCategory Category { get; set; } = ownedLayoutElement.Category.ToElement();
    public OwnedLayoutElement OwnedLayoutElement { get; set; } = ownedLayoutElement;
}
