namespace Engine;

public enum BlendMode { Normal, Add }

/// <summary>Settings for painting. Everything that uses the same material changes with it; <see cref="Copy"/> makes one for a single owner.</summary>
public sealed class Material
{
    public BlendMode Blend { get; set; }

    /// <summary>Multiplies the colour of whatever is painted.</summary>
    public Color Color { get; set; } = Color.White;

    /// <summary>The texture of a quad. For a raw image, it replaces the image's own.</summary>
    public Texture? Texture { get; set; }

    /// <summary>How far a quad's texture is shifted, in multiples of its size.</summary>
    public Vector2 Offset { get; set; }

    /// <summary>Applied to the corners of quads without a mesh or texture, before the node's own transform.</summary>
    public Matrix4x4 Shear { get; set; } = Matrix4x4.Identity;

    /// <summary>The colour of the outline: around letters, or inside the edge of a quad.</summary>
    public Color Outline { get; set; }

    /// <summary>The width of the outline, in units of the text or quad; 0 for none.</summary>
    public float OutlineWidth { get; set; }

    public Material Copy() => (Material)MemberwiseClone();
}
