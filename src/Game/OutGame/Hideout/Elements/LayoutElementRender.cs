using Ostra.Stores;

namespace Ostra.OutGame.Hideout;

/// <summary>The position and size of an element, by which it is sorted back to front.</summary>
public sealed class LayoutElementRender(ILayoutElement owner, SortGroup sortingGroup, CellIndex size)
{
    /// <summary>In cells, starting at the element's anchor.</summary>
    public CellIndex Size { get; set; } = size;

    /// <summary>The front right cell.</summary>
    public CellIndex Max => owner.AnchorIndex + (Size.X - 1, 0);

    /// <summary>The back left cell.</summary>
    public CellIndex Min => owner.AnchorIndex + (0, Size.Y - 1);

    /// <summary>The group of cells on which the element stands. Elements are only sorted within their group.</summary>
    public string GroupId => owner.OnGroupId;

    public int ViewOrder { get; set; }

    /// <summary>Whether the player has selected the element, which is then drawn in front of all others.</summary>
    public bool IsSelect { get; set; }

    public void ApplyOrder() => sortingGroup.Order = ViewOrder;
}
