namespace Engine;

public enum BlendMode { Normal, Add }

/// <summary>
/// How things are painted that share it: a change shows on everything that uses it. <see cref="Copy"/> makes one for a single owner.
/// </summary>
public sealed class Material
{
    public BlendMode Blend { get; set; }

    /// <summary>Multiplies the colour of whatever is painted.</summary>
    public Color Color { get; set; } = Color.White;

    /// <summary>In place of the picture of a quad or a raw image.</summary>
    public Texture? Texture { get; set; }

    /// <summary>How far the texture is pushed on, in repeats.</summary>
    public Vector2 Offset { get; set; }

    /// <summary>Applied to a quad's corners before its place.</summary>
    public Matrix4x4 Shear { get; set; } = Matrix4x4.Identity;

    /// <summary>A rim around letters.</summary>
    public Color Outline { get; set; }

    /// <summary>In the unit of the text around which it lies; 0: no rim.</summary>
    public float OutlineWidth { get; set; }

    public Material Copy() => (Material)MemberwiseClone();
}
