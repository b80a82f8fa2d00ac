using SkiaSharp;

namespace Engine;

/// <summary>Things that masks cut are painted into a layer of their own, from which the masks' shapes are then taken.</summary>
sealed partial class Painter
{
    int _layer;

    static bool SameMasks(in DisplayList.Item a, in DisplayList.Item b) =>
        ((Visual)a.What).Mask == ((Visual)b.What).Mask && a.MaskGroup == b.MaskGroup;

    void BeginMask()
    {
        (_layer, _isMasked) = (_count, true);
        Add(new Stroke { Kind = Kind.Layer, Blend = SKBlendMode.SrcOver, Cut = -1 });
    }

    void EndMask(DisplayList list, Camera camera, in DisplayList.Item masked, in Matrix3x2 view, ref int first)
    {
        var mode = ((Visual)masked.What).Mask;
        (first, _isMasked) = (-1, false);
        // All bands that see anything of the content need the whole of the layer's strokes.
        if (_count == _layer + 1)
        {
            _count = _layer;
            return;
        }
        var bounds = _strokes[_layer + 1].Bounds;
        for (var i = _layer + 2; i < _count; i++) bounds.Union(_strokes[i].Bounds);
        bounds.Inflate(1, 1);
        _strokes[_layer].Bounds = bounds;
        var pattern = mode == MaskMode.Inside ? SKBlendMode.DstIn : SKBlendMode.DstOut;
        Add(new Stroke { Kind = Kind.Pattern, Blend = pattern, Cut = -1, Bounds = bounds });
        foreach (var index in list.Masks)
        {
            ref readonly var item = ref list.Items[index];
            if (item.MaskGroup != masked.MaskGroup || !DisplayList.Sees(camera, item)) continue;
            var mask = (SpriteMask)item.What;
            if (mask.Sprite is not { } sprite) continue;
            (_toPixels, _alpha, _unit, _cut) = (PlaceOf(item, view), 1, item.Unit * new Vector2(view.M11, view.M12).Length(), -1);
            (_motion, _tint, _blend, _tintRests) = (Motion.Slides, null, SKBlendMode.SrcOver, true);
            var place = Picture.PlaceOf(sprite, mask.Size, out var drawing);
            Draw(drawing, place, Color.White);
        }
        Add(new Stroke { Kind = Kind.EndLayer, Cut = -1, Bounds = bounds });
        Add(new Stroke { Kind = Kind.EndLayer, Cut = -1, Bounds = bounds });
    }
}
