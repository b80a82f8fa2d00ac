/*
 * Places children row by row in cells of one common size, which CellSize measures anew for each
 * request. ContentWidth and ContentHeight multiply that cell by the columns and rows in use;
 * Arrange aligns the block of cells in the node's box and centers each child in its cell.
 */
namespace Engine;

/// <summary>Rows of equal cells, as large as the largest child.</summary>
public sealed class Grid : Layout
{
    /// <summary>
    /// At least 1, since the row counts divide by it.
    /// </summary>
    public int Columns { get; set { field = Math.Max(1, value); PendingLayouts.Invalidate(Node); } } = 1;

    /// <summary>Distance between the rows, where it is another than <see cref="Layout.Spacing"/>.</summary>
    public float? RowSpacing { get; set { field = value; PendingLayouts.Invalidate(Node); } }

    public override float ContentWidth
    {
        get
        {
            var children = ArrangedChildren();
            // Fewer children than columns need fewer cells; without children one empty cell keeps
            // the spacing from turning negative.
            var columns = Math.Min(Columns, Math.Max(1, children.Count));
            return CellSize(children).X * columns + Spacing * (columns - 1) + Padding.Width;
        }
    }

    public override float ContentHeight(float width)
    {
        var children = ArrangedChildren();
        // Rounds up: 7 children in 3 columns make (7 + 2) / 3 = 3 rows.
        var rows = (children.Count + Columns - 1) / Columns;
        return CellSize(children).Y * rows + (RowSpacing ?? Spacing) * Math.Max(0, rows - 1) + Padding.Height;
    }

    internal override void Arrange()
    {
        var children = ArrangedChildren();
        if (children.Count == 0) return;
        var cell = CellSize(children);
        var size = Node.Box!.RawSize;
        var rows = (children.Count + Columns - 1) / Columns;
        var gap = RowSpacing ?? Spacing;
        var left = Padding.Left + AlignedOffset(Align, Align.Left, Align.Right, size.X - Padding.Width, cell.X * Columns + Spacing * (Columns - 1));
        var top = Padding.Top + AlignedOffset(Align, Align.Top, Align.Bottom, size.Y - Padding.Height, cell.Y * rows + gap * (rows - 1));
        for (var i = 0; i < children.Count; i++)
        {
            var box = children[i].Box!;
            var width = box.FillsWidth ? cell.X - box.FillInset.X : PendingLayouts.WidthOf(children[i]);
            var height = box.FillsHeight ? cell.Y - box.FillInset.Y : PendingLayouts.HeightOf(children[i], width);
            // Child 4 of a grid with 3 columns lands in column 1 (4 % 3) and row 1 (4 / 3),
            // counted from 0.
            var cellLeft = left + i % Columns * (cell.X + Spacing);
            var cellTop = top + i / Columns * (cell.Y + gap);
            box.SetLayoutRect(cellLeft + (cell.X - width) / 2, cellTop + (cell.Y - height) / 2, width, height);
        }
    }

    static Vector2 CellSize(List<Node> children)
    {
        var cell = Vector2.Zero;
        foreach (var child in children)
        {
            var width = PendingLayouts.WidthOf(child);
            // Width and height may come from different children: 40 x 10 and 20 x 30 give a cell
            // of 40 x 30.
            cell = Vector2.Max(cell, new Vector2(width, PendingLayouts.HeightOf(child, width)));
        }
        return cell;
    }
}
