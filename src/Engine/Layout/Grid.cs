namespace Engine;

/// <summary>Rows of equal cells, as large as the largest child.</summary>
public sealed class Grid : Layout
{
    public int Columns { get; set { field = Math.Max(1, value); Layouts.Touch(Node); } } = 1;

    /// <summary>Distance between the rows, where it is another than <see cref="Layout.Spacing"/>.</summary>
    public float? RowSpacing { get; set { field = value; Layouts.Touch(Node); } }

    public override float ContentWidth
    {
        get
        {
            var laid = ArrangedChildren();
            var columns = Math.Min(Columns, Math.Max(1, laid.Count));
            return Cell(laid).X * columns + Spacing * (columns - 1) + Padding.Width;
        }
    }

    public override float ContentHeight(float width)
    {
        var laid = ArrangedChildren();
        var rows = (laid.Count + Columns - 1) / Columns;
        return Cell(laid).Y * rows + (RowSpacing ?? Spacing) * Math.Max(0, rows - 1) + Padding.Height;
    }

    internal override void Arrange()
    {
        var laid = ArrangedChildren();
        if (laid.Count == 0) return;
        var cell = Cell(laid);
        var size = Node.Box!.SettledSize;
        var rows = (laid.Count + Columns - 1) / Columns;
        var gap = RowSpacing ?? Spacing;
        var left = Padding.Left + Start(Align, Align.Left, Align.Right, size.X - Padding.Width, cell.X * Columns + Spacing * (Columns - 1));
        var top = Padding.Top + Start(Align, Align.Top, Align.Bottom, size.Y - Padding.Height, cell.Y * rows + gap * (rows - 1));
        for (var i = 0; i < laid.Count; i++)
        {
            var box = laid[i].Box!;
            var width = box.FillsWidth ? cell.X - box.FillInset.X : Layouts.WidthOf(laid[i]);
            var height = box.FillsHeight ? cell.Y - box.FillInset.Y : Layouts.HeightOf(laid[i], width);
            var cellLeft = left + i % Columns * (cell.X + Spacing);
            var cellTop = top + i / Columns * (cell.Y + gap);
            box.Lay(cellLeft + (cell.X - width) / 2, cellTop + (cell.Y - height) / 2, width, height);
        }
    }

    static Vector2 Cell(List<Node> laid)
    {
        var cell = Vector2.Zero;
        foreach (var child in laid)
        {
            var width = Layouts.WidthOf(child);
            cell = Vector2.Max(cell, new Vector2(width, Layouts.HeightOf(child, width)));
        }
        return cell;
    }
}
