/*
 * Collects consecutive items that share masks into one layer of the stroke list, and can paint
 * such a layer without Skia. Show calls BeginMask before the first of these items and EndMask
 * after the last. The layer is then a Layer stroke, the content, a Pattern stroke, the mask shapes
 * and two EndLayer strokes, and PaintMasked relies on exactly this order. It paints content and
 * shapes into the thread's own scratch memory, cuts one with the other and draws the result onto
 * the sheet.
 */
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine;

/// <summary>Paints masked items into a layer of their own, and then applies the masks to it.</summary>
sealed partial class Painter
{
    int _layer;
    bool _isMasked;

    static bool SameMasks(in DisplayList.Item a, in DisplayList.Item b) =>
        ((Visual)a.What).Mask == ((Visual)b.What).Mask && a.MaskGroup == b.MaskGroup;

    /// <summary>
    /// Without a visible mask in its group, Show skips an item with MaskMode.Inside and paints any
    /// other without a layer.
    /// </summary>
    static bool HasMasks(DisplayList list, Camera camera, in DisplayList.Item masked)
    {
        foreach (var index in list.Masks)
            if (list.Items[index].MaskGroup == masked.MaskGroup && DisplayList.Sees(camera, list.Items[index])) return true;
        return false;
    }

    void BeginMask()
    {
        _layer = _count;
        _isMasked = true;
        // Cut must be -1, as the default 0 would mean the first clip. EndMask sets the bounds once
        // the content is known.
        Add(new Stroke { Kind = Kind.Layer, Blend = SKBlendMode.SrcOver, Cut = -1 });
    }

    void EndMask(DisplayList list, Camera camera, in DisplayList.Item masked, in Matrix3x2 view, ref int first)
    {
        var mode = ((Visual)masked.What).Mask;
        first = -1;
        // Nothing followed the layer's first stroke, for instance because all content was hidden
        // or late, so that stroke is dropped again.
        if (_count == _layer + 1)
        {
            _isMasked = false;
            _count = _layer;
            return;
        }
        // Every area with any of the content needs the strokes that begin and end the layer, so these get the bounds of all content.
        var bounds = _strokes[_layer + 1].Bounds;
        for (var i = _layer + 2; i < _count; i++) bounds.Union(_strokes[i].Bounds);
        bounds.Inflate(1, 1);
        // HashOf doesn't read the bounds, so changing them after Add leaves the stroke's hash
        // valid.
        _strokes[_layer].Bounds = bounds;
        var pattern = mode == MaskMode.Inside ? SKBlendMode.DstIn : SKBlendMode.DstOut;
        Add(new Stroke { Kind = Kind.Pattern, Blend = pattern, Cut = -1, Bounds = bounds });
        foreach (var index in list.Masks)
        {
            ref readonly var item = ref list.Items[index];
            if (item.MaskGroup != masked.MaskGroup || !DisplayList.Sees(camera, item)) continue;
            var mask = (SpriteMask)item.What;
            if (mask.Sprite is not { } sprite) continue;
            _thing = new()
            {
                ToPixels = PlaceOf(item, view), Unit = item.Unit * new Vector2(view.M11, view.M12).Length(),
                Motion = Motion.Slides, TintRests = true,
            };
            // With these two values, IsLate returns false, so a mask is never left out of the
            // frame that shows its content.
            _begins = false;
            _age = LongestWait;
            var place = Picture.PlaceOf(sprite, mask.Size, out var drawing);
            Draw(drawing, place, Color.White);
        }
        if (mode == MaskMode.Inside && _count > _layer + 1) bounds = Within(bounds);
        var isBlitted = true;
        // A single stroke that can't be blitted makes the whole layer need Skia. The end strokes
        // are added only afterwards, so they aren't tested.
        for (var i = _layer + 1; i < _count; i++) isBlitted &= _strokes[i].Kind == Kind.Pattern || BlitsItself(_strokes[i]);
        _strokes[_layer].IsBlitted = isBlitted;
        Add(new Stroke { Kind = Kind.EndLayer, Cut = -1, Bounds = bounds });
        Add(new Stroke { Kind = Kind.EndLayer, Cut = -1, Bounds = bounds });
        _isMasked = false;
    }

    /// <summary>Reduces the layer to the bounds of the masks, as nothing is visible outside of them.</summary>
    SKRect Within(SKRect bounds)
    {
        var pattern = _count - 1;
        var masks = SKRect.Empty;
        // The first mask replaces the empty rectangle, as a union with that would reach to the
        // sheet's corner: 100 to 200 would become 0 to 200.
        for (; _strokes[pattern].Kind != Kind.Pattern; pattern--)
            masks = masks.IsEmpty ? _strokes[pattern].Bounds : SKRect.Union(masks, _strokes[pattern].Bounds);
        masks.Inflate(1, 1);
        bounds = SKRect.Intersect(bounds, masks);
        _strokes[_layer].Bounds = _strokes[pattern].Bounds = bounds;
        return bounds;
    }

    /// <summary>Each thread's memory for the content of a masked layer and for the shape of its masks.</summary>
    readonly ThreadLocal<(Scratch Content, Scratch Shape)> _scratches = new(static () => (new(), new()));

    int PatternOf(int layer)
    {
        while (_strokes[layer].Kind != Kind.Pattern) layer++;
        return layer;
    }

    int EndOf(int pattern)
    {
        while (_strokes[pattern].Kind != Kind.EndLayer) pattern++;
        // EndMask adds two EndLayer strokes in a row; this is the second.
        return pattern + 1;
    }

    /// <summary>Paints a masked layer without Skia, as Skia would take several times as long.</summary>
    /// <returns>The index of the layer's last stroke.</returns>
    int PaintMasked(int layer, SKRectI window)
    {
        var pattern = PatternOf(layer);
        var end = EndOf(pattern);
        var bounds = _strokes[layer].Bounds;
        // The extra pixel makes up for rounding the left edge down: from 10.6 with a width of 5,
        // the content ends at 15.6, but 10 + 5 would stop at 15.
        window.Intersect(SKRectI.Create((int)MathF.Floor(bounds.Left), (int)MathF.Floor(bounds.Top),
            (int)MathF.Ceiling(bounds.Width) + 1, (int)MathF.Ceiling(bounds.Height) + 1));
        if (window.Width <= 0 || window.Height <= 0) return end;
        var (content, shape) = _scratches.Value;
        var pixels = content.Open(window.Width, window.Height);
        var mask = shape.Open(window.Width, window.Height);
        for (var i = layer + 1; i < pattern; i++) Blit(_strokes[i], window, pixels, window.Left, window.Top);
        for (var i = pattern + 1; i < end - 1; i++) Blit(_strokes[i], window, mask, window.Left, window.Top);
        Blitter.Cut(pixels, mask, isInside: _strokes[pattern].Blend == SKBlendMode.DstIn);
        Blitter.Draw(_sheet.Raster, pixels, Matrix3x2.CreateTranslation(window.Left, window.Top), new(uint.MaxValue, false, false), window);
        return end;
    }

    /// <summary>Memory that is reused for images of any size.</summary>
    sealed unsafe class Scratch
    {
        uint* _pixels;
        int _size;

        public Blitter.Raster Open(int width, int height)
        {
            var stride = width + 2 * Blitter.Margin;
            var size = stride * (height + 2 * Blitter.Margin) + Blitter.Overrun / 4;
            if (size > _size)
            {
                // The old pixels needn't be copied, as all are cleared below. A raster from an
                // earlier Open becomes invalid here.
                NativeMemory.Free(_pixels);
                _pixels = (uint*)NativeMemory.Alloc((nuint)size, 4);
                _size = size;
            }
            NativeMemory.Clear(_pixels, (nuint)size * 4);
            return new((nint)(_pixels + stride * Blitter.Margin + Blitter.Margin), width, height, stride);
        }

        /// <summary>
        /// The garbage collector doesn't manage this memory. Freeing null does nothing, so a
        /// Scratch may also remain unopened.
        /// </summary>
        ~Scratch() => NativeMemory.Free(_pixels);
    }
}
