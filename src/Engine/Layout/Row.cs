namespace Engine;

/// <summary>One child after the other, from left to right.</summary>
public sealed class Row : Layout
{
    public override float ContentWidth
    {
        get
        {
            var laid = ArrangedChildren();
            var width = Padding.Width + Spacing * Math.Max(0, laid.Count - 1);
            foreach (var child in laid) width += Layouts.WidthOf(child);
            return width;
        }
    }

    public override float ContentHeight(float width)
    {
        var laid = ArrangedChildren();
        var widths = Widths(laid, width);
        var height = 0f;
        for (var i = 0; i < laid.Count; i++) height = MathF.Max(height, Layouts.HeightOf(laid[i], widths[i]));
        return height + Padding.Height;
    }

    internal override void Arrange()
    {
        var laid = ArrangedChildren();
        var size = Node.Box!.SettledSize;
        var widths = Widths(laid, size.X);
        var left = Padding.Left + Start(Align, Align.Left, Align.Right, size.X - Padding.Width, widths.Sum() + Spacing * (laid.Count - 1));
        var room = size.Y - Padding.Height;
        for (var i = 0; i < laid.Count; i++)
        {
            var box = laid[i].Box!;
            var height = box.FillsHeight ? room - box.FillInset.Y : Layouts.HeightOf(laid[i], widths[i]);
            box.Lay(left, Padding.Top + Start(Align, Align.Top, Align.Bottom, room, height), widths[i], height);
            left += widths[i] + Spacing;
        }
    }

    /// <summary>Returns the widths of the children. Those that fill the row share the room that the others leave.</summary>
    float[] Widths(List<Node> laid, float width)
    {
        var widths = new float[laid.Count];
        var left = width - Padding.Width - Spacing * Math.Max(0, laid.Count - 1);
        var filling = 0;
        for (var i = 0; i < laid.Count; i++)
        {
            if (laid[i].Box!.FillsWidth)
            {
                filling++;
                continue;
            }
            widths[i] = Layouts.WidthOf(laid[i]);
            left -= widths[i];
        }
        for (var i = 0; filling > 0 && i < laid.Count; i++)
            if (laid[i].Box!.FillsWidth) widths[i] = MathF.Max(0, left / filling - laid[i].Box!.FillInset.X);
        if (left < 0)
        {
            // There is too little room: take it from the first text that may shrink.
            var words = laid.FindIndex(child => child.Get<Text>() is { Overflow: Overflow.Shrink });
            if (words >= 0) widths[words] = MathF.Max(0, widths[words] + left);
        }
        return widths;
    }
}
