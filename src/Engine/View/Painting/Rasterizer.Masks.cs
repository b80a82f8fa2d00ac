using SkiaSharp;

namespace Engine;

/// <summary>Masked layers that are painted without Skia.</summary>
sealed partial class Rasterizer
{
    /// <summary>Each thread's memory for the content of a masked layer and for the shape of its masks.</summary>
    readonly ThreadLocal<(ScratchImage Content, ScratchImage Shape)> _layerImages = new(static () => (new(), new()));

    /// <summary>Returns the index at which the masks of a layer begin.</summary>
    int FindMask(int layer)
    {
        while (_commands[layer].Kind != DrawKind.BeginMask) layer++;
        return layer;
    }

    /// <summary>Returns the index of a layer's last command.</summary>
    int FindLayerEnd(int mask)
    {
        while (_commands[mask].Kind != DrawKind.EndLayer) mask++;
        return mask + 1;
    }

    /// <summary>Paints a masked layer.</summary>
    /// <returns>The index of the layer's last command.</returns>
    int PaintMaskedLayer(int layer, SKRectI area)
    {
        var mask = FindMask(layer);
        var end = FindLayerEnd(mask);
        var bounds = _commands[layer].Bounds;
        area.Intersect(SKRectI.Create((int)MathF.Floor(bounds.Left), (int)MathF.Floor(bounds.Top),
            (int)MathF.Ceiling(bounds.Width) + 1, (int)MathF.Ceiling(bounds.Height) + 1));
        if (area.Width <= 0 || area.Height <= 0) return end;
        var (contentImage, shapeImage) = _layerImages.Value;
        var content = contentImage.Open(area.Width, area.Height);
        var shape = shapeImage.Open(area.Width, area.Height);
        for (var i = layer + 1; i < mask; i++) Blit(_commands[i], area, content, area.Left, area.Top);
        for (var i = mask + 1; i < end - 1; i++) Blit(_commands[i], area, shape, area.Left, area.Top);
        Blitter.Mask(content, shape, isInside: _commands[mask].Blend == SKBlendMode.DstIn);
        Blitter.Draw(_target.Raster, content, Matrix3x2.CreateTranslation(area.Left, area.Top), new(uint.MaxValue, false, false), area);
        return end;
    }
}
