namespace Engine;

/// <summary>
/// How words look. The big words of a title are <c>px="82" bold="true" color="#fff6df" rim="22 INK 6" edge="2.5 EMBER 5" shadow="21 #0b253073
/// 12"</c>.
/// </summary>
public sealed record TextStyle
{
    public Font? Font { get; set; }
    public bool Bold { get; set; }
    public float Px { get; set; } = 20;
    public Color Color { get; set; } = Color.Black;

    /// <summary>The outline around the letters.</summary>
    public TextRim Rim { get; set; }

    /// <summary>A copy of the letters, moved down by the drop, which makes them look solid. Drawn behind them, but in front of the rim.</summary>
    public TextRim Edge { get; set; }

    /// <summary>The shadow, drawn behind everything else.</summary>
    public TextRim Shadow { get; set; }

    /// <summary>
    /// The highlights inside the letters, moved down by the drop. They have a font of their own (<see cref="Engine.Font.Light"/>), so the width is ignored.
    /// </summary>
    public TextRim Light { get; set; }

    /// <summary>The distance from line to line, as a multiple of the letter size.</summary>
    public float LineHeight { get; set; } = 1.36f;

    /// <summary>Returns the same look in another size.</summary>
    internal TextStyle At(float px)
    {
        var scale = px / Px;
        return this with { Px = px, Rim = Scaled(Rim), Edge = Scaled(Edge), Shadow = Scaled(Shadow), Light = Scaled(Light) };
        TextRim Scaled(TextRim rim) => rim with { Width = rim.Width * scale, Drop = rim.Drop * scale };
    }

    internal Font Face => Font ?? (Bold ? Font.Bold : Font.Regular);
}
