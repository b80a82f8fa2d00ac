namespace Engine;

/// <summary>Shows a texture in a rectangle of an interface, stretched to it.</summary>
public sealed class RawImage : Visual, IContentSize, ITapTarget
{
    /// <summary>The texture; after it was disposed, nothing is shown.</summary>
    public Texture? Texture { get; set; }
    public bool TakesTaps { get; set; } = true;

    float IContentSize.ContentWidth => Texture?.Width ?? 0;
    float IContentSize.ContentHeight(float width) => Texture?.Height ?? 0;

    protected internal override void OnCreate() => Node.MakeBox();

    internal override Texture? ShownTexture => Material?.Texture ?? Texture;

    internal override void Paint(Painter painter)
    {
        if (ShownTexture is not { } texture) return;
        var (min, max) = Box.Rect;
        var size = max - min;
        painter.Draw(texture, new(size.X / texture.Width, 0, 0, -size.Y / texture.Height, min.X, max.Y), Color);
    }

    bool ITapTarget.IsHit(Vector2 local, in Ray ray) => Box.ContainsLocal(local);
}
