using SkiaSharp;

namespace Engine;

/// <summary>
/// Paints draw commands into a target, on several threads: each paints areas of its own, and only reads the commands.
/// Most commands are drawn by the <see cref="Blitter"/>, as Skia takes several times as long.
/// </summary>
sealed partial class Rasterizer
{
    readonly DrawCommandList _commands;
    readonly ChangeFinder _changes;
    readonly WorkerThreads _workers;
    readonly Action<int> _paintChange;
    PixelBuffer _target = null!;

    public Rasterizer(DrawCommandList commands, WorkerThreads workers)
    {
        _commands = commands;
        _changes = new(commands);
        _workers = workers;
        _paintChange = PaintChange;
    }

    /// <summary>Paints all areas in which something has changed.</summary>
    public void Paint(PixelBuffer target)
    {
        _target = target;
        _changes.Find(target);
        _workers.Run(_paintChange, _changes.Count);
    }

    void PaintChange(int number)
    {
        var (tile, area, background) = _changes[number];
        var overlay = _changes.Overlay;
        switch (background)
        {
            case ChangeFinder.BackgroundSource.Painted:
                PaintArea(tile, area, 0, _commands.Count);
                return;
            case ChangeFinder.BackgroundSource.PaintedAndKept:
                PaintArea(tile, area, 0, overlay);
                _target.Background.CopyFrom(_target, area);
                break;
            case ChangeFinder.BackgroundSource.LastFrame:
                _target.Background.CopyFrom(_target, area);
                break;
            case ChangeFinder.BackgroundSource.Copy:
                _target.CopyFrom(_target.Background, area);
                break;
        }
        PaintArea(tile, area, overlay, _commands.Count);
    }

    /// <summary>Paints a range of commands in one area.</summary>
    /// <param name="tile">A tile that no other thread paints at the same time.</param>
    void PaintArea(int tile, SKRectI area, int from, int end)
    {
        var first = FindFirstVisible(area, from, end, out var uncovered);
        if (!uncovered.IsEmpty) PaintArea(tile, uncovered, from, first);
        if (first < 0 && from == 0 && _commands.StartsTransparent) Blitter.Overwrite(_target.Raster, area, default);
        var skia = new SkiaArea(this, tile, area);
        for (var i = Math.Max(from, first); i < end; i++)
        {
            ref readonly var command = ref _commands[i];
            if (!command.Touches(area))
            {
                // Skip the whole layer, as its content may reach beyond the masks and into this area.
                if (command.Kind == DrawKind.BeginLayer) i = FindLayerEnd(FindMask(i));
            }
            else if (command is { Kind: DrawKind.BeginLayer, IsLayerBlitted: true }) i = PaintMaskedLayer(i, area);
            else if (skia.IsInLayer || !PaintWithoutSkia(command, area)) skia.Paint(command);
        }
        skia.Close();
    }

    /// <summary>Returns the index of the last command that fills an area, and so hides all commands before it; -1 if there is none.</summary>
    /// <param name="uncovered">
    /// The strip at the left or right of the area that this command doesn't cover, as when scenery shakes. Empty if it covers everything.
    /// </param>
    int FindFirstVisible(SKRectI area, int from, int end, out SKRectI uncovered)
    {
        uncovered = default;
        var layers = 0;
        for (var i = end - 1; i >= from; i--)
        {
            ref readonly var command = ref _commands[i];
            if (command.Kind >= DrawKind.BeginLayer) layers += command.Kind == DrawKind.EndLayer ? 1 : -1;
            if (layers > 0 || command.Kind >= DrawKind.BeginLayer) continue;
            var hidden = command.HiddenArea();
            if (hidden.Top > area.Top || hidden.Bottom < area.Bottom) continue;
            var left = hidden.Left - area.Left;
            var right = area.Right - hidden.Right;
            if (left > 0 && right > 0 || Math.Max(left, right) > area.Width / 4) continue;
            if (left > 0) uncovered = area with { Right = hidden.Left };
            else if (right > 0) uncovered = area with { Left = hidden.Right };
            return i;
        }
        return -1;
    }

    /// <summary>Paints a command that isn't in a layer, unless only Skia can do that.</summary>
    /// <returns>Whether it was painted.</returns>
    bool PaintWithoutSkia(in DrawCommand command, SKRectI area)
    {
        if (command.Kind == DrawKind.Clear)
        {
            Blitter.Overwrite(_target.Raster, area, new SKColor(command.Color));
            return true;
        }
        if (command.Kind == DrawKind.Fill && FillsWholePixels(command, area, out var filled))
        {
            if (filled is { Width: > 0, Height: > 0 })
                Blitter.Fill(_target.Raster, filled, new SKColor(command.Color), command.Blend == SKBlendMode.Plus);
            return true;
        }
        if (!CanBlit(command)) return false;
        Blit(command, area, _target.Raster, 0, 0);
        return true;
    }

    /// <summary>Whether a rectangle covers only whole pixels.</summary>
    /// <param name="filled">The part of the area that it covers.</param>
    bool FillsWholePixels(in DrawCommand command, SKRectI area, out SKRectI filled)
    {
        filled = default;
        if (!command.Matrix.IsUpright() || _commands.IsRotated(command.Clip)) return false;
        var bounds = command.Bounds;
        var isWhole = true;
        int Side(float at, int low, int high)
        {
            if (at <= low) return low;
            if (at >= high) return high;
            var whole = MathF.Round(at);
            isWhole &= MathF.Abs(at - whole) < .05f;
            return (int)whole;
        }
        filled = new(Side(bounds.Left, 0, _target.Width), Side(bounds.Top, 0, _target.Height), Side(bounds.Right, 0, _target.Width),
            Side(bounds.Bottom, 0, _target.Height));
        if (command.Clip >= 0) area.Intersect(SKRectI.Round(_commands.ClipAt(command.Clip).VisibleBounds));
        filled.Intersect(area);
        return isWhole;
    }
}
