/*
 * Three ways to arrange a node's children: side by side, stacked, or in a grid of equal cells.
 * Each layout answers how large its content is through ContentWidth and ContentHeight, and Arrange
 * then places the children in the settled size of the node's box. Row and Column first measure the
 * children of fixed size, then divide the remainder among those that fill. Widths come before
 * heights throughout, because Layouts.HeightOf needs the width that a child will have.
 */
namespace Engine;

/// <summary>One child after the other, from left to right.</summary>
public sealed class Row : Layout
{
    public override float ContentWidth
    {
        get
        {
            var laid = Laid();
            // Without children the count less one would be -1 and take a spacing off the padding,
            // hence the lower bound of 0.
            var width = Padding.Width + Spacing * Math.Max(0, laid.Count - 1);
            foreach (var child in laid) width += Layouts.WidthOf(child);
            return width;
        }
    }

    public override float ContentHeight(float width)
    {
        var laid = Laid();
        // Uses the same division as Arrange, so that heights are measured at the widths that the
        // children will really get.
        var widths = Widths(laid, width);
        var height = 0f;
        for (var i = 0; i < laid.Count; i++) height = MathF.Max(height, Layouts.HeightOf(laid[i], widths[i]));
        return height + Padding.Height;
    }

    internal override void Arrange()
    {
        var laid = Laid();
        var size = Node.Box!.SettledSize;
        var widths = Widths(laid, size.X);
        // The children are aligned as one block horizontally, but each on its own vertically,
        // further down.
        var left = Padding.Left + Start(Align, Align.Left, Align.Right, size.X - Padding.Width, widths.Sum() + Spacing * (laid.Count - 1));
        var room = size.Y - Padding.Height;
        for (var i = 0; i < laid.Count; i++)
        {
            var box = laid[i].Box!;
            var height = box.FillsHeight ? room - box.FillLess.Y : Layouts.HeightOf(laid[i], widths[i]);
            box.Lay(left, Padding.Top + Start(Align, Align.Top, Align.Bottom, room, height), widths[i], height);
            left += widths[i] + Spacing;
        }
    }

    /// <summary>Children that fill share what the others leave.</summary>
    float[] Widths(List<Node> laid, float width)
    {
        var widths = new float[laid.Count];
        // Turns negative when the fixed children need more than the room. Then filling children
        // get 0, and the first child with shrinking text gives up the deficit: widths of 80 and 50
        // in a room of 100 leave -30, so a shrinking text of 80 ends at 50, and never below 0.
        var left = width - Padding.Width - Spacing * Math.Max(0, laid.Count - 1);
        var filling = 0;
        for (var i = 0; i < laid.Count; i++)
        {
            if (Fills(laid[i]))
            {
                filling++;
                continue;
            }
            widths[i] = Layouts.WidthOf(laid[i]);
            left -= widths[i];
        }
        for (var i = 0; filling > 0 && i < laid.Count; i++)
            if (Fills(laid[i])) widths[i] = MathF.Max(0, left / filling - laid[i].Box!.FillLess.X);
        // Where there is too little room, words that may shrink give way.
        if (left < 0 && laid.FindIndex(child => child.Get<Text>() is { Overflow: Overflow.Shrink }) is >= 0 and var words)
            widths[words] = MathF.Max(0, widths[words] + left);
        return widths;
    }

    /// <summary>
    /// A preferred width of 0 or more outweighs anchors that span the parent: such a child is
    /// measured like a fixed one and takes no share of the remainder.
    /// </summary>
    static bool Fills(Node child) => child.Box!.FillsWidth && child.Get<LayoutSize>() is not { PreferredWidth: >= 0 };
}

/// <summary>One child below the other.</summary>
public sealed class Column : Layout
{
    public override float ContentWidth
    {
        get
        {
            var width = 0f;
            foreach (var child in Laid()) width = MathF.Max(width, Layouts.WidthOf(child));
            return width + Padding.Width;
        }
    }

    public override float ContentHeight(float width)
    {
        var laid = Laid();
        var height = Padding.Height + Spacing * Math.Max(0, laid.Count - 1);
        // Children that fill the height count here with their measured height, as there is no
        // remainder to share yet.
        foreach (var child in laid) height += Layouts.HeightOf(child, WidthOf(child, width - Padding.Width));
        return height;
    }

    internal override void Arrange()
    {
        var laid = Laid();
        var size = Node.Box!.SettledSize;
        var room = size.X - Padding.Width;
        var heights = new float[laid.Count];
        var left = size.Y - Padding.Height - Spacing * (laid.Count - 1);
        var filling = 0;
        for (var i = 0; i < laid.Count; i++)
        {
            if (Fills(laid[i]))
            {
                filling++;
                continue;
            }
            heights[i] = Layouts.HeightOf(laid[i], WidthOf(laid[i], room));
            left -= heights[i];
        }
        // With 50 left and two filling children, each gets 25 less its own FillLess.
        for (var i = 0; filling > 0 && i < laid.Count; i++)
            if (Fills(laid[i])) heights[i] = MathF.Max(0, left / filling - laid[i].Box!.FillLess.Y);
        // What FillLess takes off is not shared out again but counts as spare room: a lone filling
        // child with a FillLess of 10 starts 5 lower when centered.
        var top = Padding.Top + Start(Align, Align.Top, Align.Bottom, size.Y - Padding.Height, heights.Sum() + Spacing * (laid.Count - 1));
        for (var i = 0; i < laid.Count; i++)
        {
            var width = WidthOf(laid[i], room);
            laid[i].Box!.Lay(Padding.Left + Start(Align, Align.Left, Align.Right, room, width), top, width, heights[i]);
            top += heights[i] + Spacing;
        }
    }

    /// <summary>
    /// The counterpart of the test in Row, for heights: a preferred height of 0 or more keeps the
    /// child out of the sharing.
    /// </summary>
    static bool Fills(Node child) => child.Box!.FillsHeight && child.Get<LayoutSize>() is not { PreferredHeight: >= 0 };

    /// <summary>
    /// ContentHeight and Arrange both go through this, so a child is measured at the width it is
    /// later given.
    /// </summary>
    static float WidthOf(Node child, float room) =>
        child.Box!.FillsWidth ? room - child.Box.FillLess.X : Layouts.WidthOf(child);
}

/// <summary>Rows of equal cells, as large as the largest child.</summary>
public sealed class Grid : Layout
{
    /// <summary>
    /// The lower bound of 1 protects the divisions by Columns below.
    /// </summary>
    public int Columns { get; set { field = Math.Max(1, value); Layouts.Touch(Node); } } = 1;

    /// <summary>Distance between the rows, where it is another than <see cref="Layout.Spacing"/>.</summary>
    public float? RowSpacing { get; set { field = value; Layouts.Touch(Node); } }

    public override float ContentWidth
    {
        get
        {
            var laid = Laid();
            // Columns that no child reaches take no width; an empty grid counts one column, so
            // that no negative spacing arises.
            var columns = Math.Min(Columns, Math.Max(1, laid.Count));
            return Cell(laid).X * columns + Spacing * (columns - 1) + Padding.Width;
        }
    }

    public override float ContentHeight(float width)
    {
        var laid = Laid();
        // Integer division rounded up, so a last row that is only partly filled counts in full: 4
        // children in 3 columns make 2 rows.
        var rows = (laid.Count + Columns - 1) / Columns;
        return Cell(laid).Y * rows + (RowSpacing ?? Spacing) * Math.Max(0, rows - 1) + Padding.Height;
    }

    internal override void Arrange()
    {
        var laid = Laid();
        // From here on there is at least one row, so rows - 1 cannot be negative.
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
            var width = box.FillsWidth ? cell.X - box.FillLess.X : Layouts.WidthOf(laid[i]);
            var height = box.FillsHeight ? cell.Y - box.FillLess.Y : Layouts.HeightOf(laid[i], width);
            // The remainder picks the column and the quotient the row. Half of what the child
            // leaves free in its cell goes before it, which centers it whatever Align says.
            box.Lay(left + i % Columns * (cell.X + Spacing) + (cell.X - width) / 2,
                top + i / Columns * (cell.Y + gap) + (cell.Y - height) / 2, width, height);
        }
    }

    static Vector2 Cell(List<Node> laid)
    {
        var cell = Vector2.Zero;
        foreach (var child in laid)
        {
            var width = Layouts.WidthOf(child);
            // Takes the maximum of each axis separately, so the cell can be larger than any single
            // child.
            cell = Vector2.Max(cell, new Vector2(width, Layouts.HeightOf(child, width)));
        }
        return cell;
    }
}
