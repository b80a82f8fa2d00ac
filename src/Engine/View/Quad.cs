using SkiaSharp;

namespace Engine;

/// <summary>
/// A flat shape in the world, painted by its material: with a texture, which can be shifted endlessly,
/// or with a colour and a line inside the edge. Floors of a thousand equal tiles are made of these.
/// </summary>
public sealed class Quad : Visual
{
    MeshDrawing? _drawing;
    (Mesh Mesh, Color Color, Color Outline, float Width, Matrix4x4 Shear) _madeFrom;

    /// <summary>The shape. If null, a square of one unit, transformed by the material's shear.</summary>
    public Mesh? Mesh { get; set; }

    internal override Texture? ShownTexture => Material?.Texture;

    internal override void Paint(Painter painter)
    {
        if (Material is not { } material) return;
        if (material.Texture is { } texture)
        {
            PaintTexture(painter, texture, material.Offset);
            return;
        }
        var shear = Mesh is null ? material.Shear : Matrix4x4.Identity;
        var shape = Mesh ?? Mesh.Square;
        var source = (shape, material.Color, material.Outline, material.OutlineWidth, shear);
        if (_drawing is null || source != _madeFrom)
        {
            if (shear != Matrix4x4.Identity) shape = Sheared.Get(shear);
            _drawing = new(shape, material.Color, material.Outline, material.OutlineWidth);
            _madeFrom = source;
        }
        painter.DrawWithOwnColors(_drawing, new(1 / MeshDrawing.PixelsPerUnit, 0, 0, -1 / MeshDrawing.PixelsPerUnit, 0, 0), Color);
    }

    void PaintTexture(Painter painter, Texture texture, Vector2 offset)
    {
        var (min, max) = (Mesh ?? Mesh.Square).Bounds;
        var size = max - min;
        var place = new Matrix3x2(size.X / texture.Width, 0, 0, -size.Y / texture.Height, min.X, max.Y);
        var u = offset.X - MathF.Floor(offset.X);
        var v = offset.Y - MathF.Floor(offset.Y);
        var x = u * texture.Width;
        var y = v * texture.Height;
        // The texture wraps around: what is shifted out at one side comes in at the other.
        for (var row = 0; row < (y > 0 ? 2 : 1); row++)
        {
            var top = row == 0 ? 0 : texture.Height - y;
            var bottom = row == 0 ? texture.Height - y : texture.Height;
            for (var column = 0; column < (x > 0 ? 2 : 1); column++)
            {
                var left = column == 0 ? x : 0;
                var right = column == 0 ? texture.Width : x;
                var shift = Matrix3x2.CreateTranslation(column == 0 ? -x : texture.Width - x, row == 0 ? y : y - texture.Height);
                painter.Draw(texture, shift * place, Color, new SKRect(left, top, right, bottom));
            }
        }
    }

    /// <summary>Keeps one mesh for each shear, so that all tiles of a floor share their cached image.</summary>
    static class Sheared
    {
        static readonly Dictionary<Matrix4x4, Mesh> Known = [];

        public static Mesh Get(in Matrix4x4 shear) =>
            Known.TryGetValue(shear, out var mesh) ? mesh : Known[shear] = Mesh.Square.Transform(shear);
    }
}
