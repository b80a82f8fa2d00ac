using Ostra.Stores;

namespace Ostra.OutGame.Hideout;

/// <summary>What decides how far in front an element is drawn.</summary>
public sealed class LayoutElementRender(ILayoutElement owner, SortGroup sortingGroup, CellIndex size)
{
    /// <summary>In cells, from the element's own one on.</summary>
    public CellIndex Size { get; set; } = size;

    /// <summary>The front right cell.</summary>
    public CellIndex Max => owner.AnchorIndex + (Size.X - 1, 0);

    /// <summary>The back left cell.</summary>
    public CellIndex Min => owner.AnchorIndex + (0, Size.Y - 1);

    /// <summary>Only those on one group of cells can cover each other.</summary>
    public string GroupId => owner.OnGroupId;

    public int ViewOrder { get; set; }

    /// <summary>In the player's hand: in front of all others.</summary>
    public bool IsSelect { get; set; }

    public void ApplyOrder() => sortingGroup.Order = ViewOrder;
}
