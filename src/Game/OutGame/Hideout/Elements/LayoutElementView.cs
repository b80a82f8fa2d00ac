using Ostra.Stores;

namespace Ostra.OutGame.Hideout;

public enum ColorState { Default, Select, NotSelect }

/// <summary>An element of the room. Its node is at the corner of its first cell.</summary>
[Needs(typeof(SortGroup))]
public abstract class LayoutElementView : Component, IEditedElement
{
    List<Picture> _spriteRenderers = [];
    SortGroup _sortingGroup = null!;

    protected static IHideoutSceneContext Room => IHideoutSceneContext.Current;

    public LayoutElementIdentify Identify { get; private set; } = null!;
    public string LayoutId => Identify.LayoutId;
    public LayoutElementCategory Category => Identify.Category;
    public int ResourceId => Identify.OwnedLayoutElement.OwnedResource.ResourceId;
    public string OnGroupId { get; private set; } = LayoutModel.GroundGroupId;
    public CellIndex AnchorIndex { get; private set; }
    public IReadOnlyList<CellIndex> NeedCellIndexes { get; private set; } = [];
    public bool TempLayOuted { get; set; }
    public LayoutElementRender Render { get; private set; } = null!;

    /// <summary>The size in cells.</summary>
    protected abstract CellIndex Footprint { get; }

    /// <summary>Whether the element lies flat, like a rug, so that nothing can be behind it.</summary>
    public virtual bool IsFlat => false;

    public virtual void Setup(LayoutElementIdentify identify)
    {
        Identify = identify;
        NeedCellIndexes = [.. from x in Enumerable.Range(0, Footprint.X) from y in Enumerable.Range(0,
            Footprint.Y) select new CellIndex(x, y)];
        Render = new(this, _sortingGroup, Footprint);
        if (!IsFlat) Room.RenderSorter.Add(Render);
    }

    public virtual void MoveTo(CellGroup group, CellIndex anchor)
    {
        OnGroupId = group.Id;
        AnchorIndex = anchor;
        var isOnGround = group.Id == LayoutModel.GroundGroupId;
        Node.MoveTo(isOnGround && IsFlat ? Room.GroundShadowRoot : Room.GroupNodes[group.Id]);
        Place.LocalPosition = new(GridCoordinates.CellCorner(anchor), 0);
    }

    public virtual void Discard()
    {
        Room.RenderSorter.Remove(Render);
        Node.Destroy();
    }

    /// <summary>The bounding box of all its pictures, in world coordinates.</summary>
    public Bounds GetSpriteAABB() => _spriteRenderers.Select(part => part.Bounds).Aggregate((all, part) => all.With(part));

    /// <summary>Whether a point lies on the visible shape, not only in the bounding box.</summary>
    public bool IsPaintedAt(Vector2 at) => _spriteRenderers.Exists(part => part.Covers(at));

    public virtual void ChangeColorState(ColorState state)
    {
        foreach (var part in _spriteRenderers) part.Color = part.Color.WithAlpha(AlphaOf(state));
    }

    protected static float AlphaOf(ColorState state) => state switch { ColorState.Select => .9f, ColorState.NotSelect => .7f, _ => 1 };

    /// <summary>Starts the element's animation, outside of edit mode.</summary>
    public virtual void StartViewModeAnimation() { }

    /// <summary>Stops the element's animation, for edit mode.</summary>
    public virtual void StopViewModeAnimation() { }
}
