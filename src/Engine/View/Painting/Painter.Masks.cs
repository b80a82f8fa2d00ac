using SkiaSharp;

namespace Engine;

/// <summary>Puts masked items into a layer of their own, to which their masks are then applied. <see cref="DrawKind"/> has the order of the commands.</summary>
sealed partial class Painter
{
    /// <summary>The index of the command that begins the current masked layer, or the last one.</summary>
    int _layer;
    bool _isInMaskedLayer;

    static bool HaveSameMasks(in DisplayList.Item a, in DisplayList.Item b) =>
        ((Visual)a.Component).Mask == ((Visual)b.Component).Mask && a.MaskGroup == b.MaskGroup;

    static bool HasMasks(DisplayList list, Camera camera, in DisplayList.Item masked)
    {
        foreach (var index in list.Masks)
            if (IsMaskOf(list.Items[index], masked, camera)) return true;
        return false;
    }

    static bool IsMaskOf(in DisplayList.Item mask, in DisplayList.Item masked, Camera camera) =>
        mask.MaskGroup == masked.MaskGroup && DisplayList.Sees(camera, mask);

    void BeginMaskedLayer()
    {
        _layer = _commands.Count;
        _isInMaskedLayer = true;
        _commands.Add(new() { Kind = DrawKind.BeginLayer, Blend = SKBlendMode.SrcOver, Clip = -1 });
    }

    /// <param name="masked">One of the items in the layer.</param>
    void EndMaskedLayer(DisplayList list, Camera camera, in DisplayList.Item masked)
    {
        var content = _layer + 1;
        if (_commands.Count == content) _commands.RemoveLast();
        else AddMasks(list, camera, masked, content);
        _isInMaskedLayer = false;
    }

    /// <param name="content">The index of the first masked command.</param>
    void AddMasks(DisplayList list, Camera camera, in DisplayList.Item masked, int content)
    {
        // Every area with any of the content needs the commands that begin and end the layer, so these get the bounds of all content.
        var bounds = BoundsFrom(content);
        _commands[_layer].Bounds = bounds;
        var mask = _commands.Count;
        var isInside = ((Visual)masked.Component).Mask == MaskMode.Inside;
        _commands.Add(new() { Kind = DrawKind.BeginMask, Blend = isInside ? SKBlendMode.DstIn : SKBlendMode.DstOut, Clip = -1, Bounds = bounds });
        DrawMasks(list, camera, masked);
        if (isInside)
        {
            // Nothing is visible outside of the masks.
            bounds = SKRect.Intersect(bounds, BoundsFrom(mask + 1));
            _commands[_layer].Bounds = bounds;
            _commands[mask].Bounds = bounds;
        }
        _commands[_layer].IsLayerBlitted = CanBlit(content, mask) && CanBlit(mask + 1, _commands.Count);
        _commands.Add(new() { Kind = DrawKind.EndLayer, Clip = -1, Bounds = bounds });
        _commands.Add(new() { Kind = DrawKind.EndLayer, Clip = -1, Bounds = bounds });
    }

    void DrawMasks(DisplayList list, Camera camera, in DisplayList.Item masked)
    {
        foreach (var index in list.Masks)
        {
            ref readonly var item = ref list.Items[index];
            if (!IsMaskOf(item, masked, camera)) continue;
            var mask = (SpriteMask)item.Component;
            if (mask.Sprite is not { } sprite) continue;
            _visual = new()
            {
                ToPixels = _camera.ToPixels(item), PixelsPerUnit = item.CanvasScale * _camera.Scale, Motion = Motion.Slides, IsTintSteady = true,
                Zoom = item.IsInCanvas ? 1 : _camera.Zoom,
            };
            var place = Picture.PlaceOf(sprite, mask.Size, out var drawing);
            Draw(drawing, place, Color.White);
        }
    }

    /// <summary>Returns the bounds of all commands from this index on, with room for rounding.</summary>
    SKRect BoundsFrom(int first)
    {
        var bounds = SKRect.Empty;
        for (var i = first; i < _commands.Count; i++) bounds = bounds.IsEmpty ? _commands[i].Bounds : SKRect.Union(bounds, _commands[i].Bounds);
        bounds.Inflate(1, 1);
        return bounds;
    }

    bool CanBlit(int first, int end)
    {
        for (var i = first; i < end; i++)
            if (!_rasterizer.CanBlit(_commands[i])) return false;
        return true;
    }
}
