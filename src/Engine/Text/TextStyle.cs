namespace Engine;

/// <summary>
/// How words look. The big words of a title are <c>px="82" bold="true" color="PAPER" rim="22 INK 6" edge="2.5 EMBER 5" shadow="21 #0b253073
/// 12"</c>.
/// </summary>
public sealed record TextStyle
{
    public Font? Font { get; set; }
    public bool Bold { get; set; }
    public float Px { get; set; } = 20;
    public Color Color { get; set; } = Color.Black;

    /// <summary>Around the letters.</summary>
    public TextRim Rim { get; set; }

    /// <summary>Between rim and letters: their lower side.</summary>
    public TextRim Edge { get; set; }

    /// <summary>Below everything.</summary>
    public TextRim Shadow { get; set; }

    /// <summary>A line within the letters, so far below their middle. Only painted letters have one, as wide as it is.</summary>
    public TextRim Light { get; set; }

    public Material? Material { get; set; }

    /// <summary>From line to line, in heights of a letter.</summary>
    public float LineHeight { get; set; } = 1.36f;

    /// <summary>The same look in another size.</summary>
    internal TextStyle At(float px)
    {
        var scale = px / Px;
        return this with { Px = px, Rim = Scaled(Rim), Edge = Scaled(Edge), Shadow = Scaled(Shadow), Light = Scaled(Light) };
        TextRim Scaled(TextRim rim) => rim with { Width = rim.Width * scale, Drop = rim.Drop * scale };
    }

    internal Font Face => Font ?? (Bold ? Font.Bold : Font.Regular);
}
