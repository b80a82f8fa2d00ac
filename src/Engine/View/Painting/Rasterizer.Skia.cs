/*
 * Paints draw commands through Skia, limited to one area of the target. A SkiaArea opens the
 * tile's canvas at its first command, keeps Skia's stack of saved states in step with layers and
 * clips, and passes other commands to the static Paint. Commands must arrive in order, as
 * beginning or ending a layer changes the depth to which later clips restore. Each thread reuses
 * one paint, so every command sets the properties it depends on.
 */
using SkiaSharp;

namespace Engine;

/// <summary>Commands that only Skia can paint.</summary>
sealed partial class Rasterizer
{
    static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear), Sharp = new(SKFilterMode.Nearest),
        Shrunk = new(SKFilterMode.Linear, SKMipmapMode.Nearest);

    readonly ThreadLocal<SKPaint> _paints = new(() => new SKPaint { IsAntialias = false });

    /// <summary>Skia's canvas for one area. It is opened for the first command that needs it.</summary>
    /// <param name="tile">A tile that no other thread paints at the same time.</param>
    ref struct SkiaArea(Rasterizer rasterizer, int tile, SKRectI area)
    {
        readonly SKPaint _paint = rasterizer._paints.Value!;
        SKCanvas? _canvas;

        /// <summary>The number of the canvas's saved states, without the current clip.</summary>
        int _savedStates;

        /// <summary>The index of the current clip, or -1.</summary>
        int _clip = -1;
        int _openLayers;

        /// <summary>
        /// A mask within a layer counts as a second open layer, so this stays true until both have
        /// had their EndLayer.
        /// </summary>
        public readonly bool IsInLayer => _openLayers > 0;

        public void Paint(in DrawCommand command)
        {
            _canvas ??= Open();
            if (command.Kind is DrawKind.BeginLayer or DrawKind.BeginMask) BeginLayer(_canvas, command);
            else if (command.Kind == DrawKind.EndLayer) EndLayer(_canvas);
            else
            {
                if (command.Clip != _clip) SetClip(_canvas, command.Clip);
                Rasterizer.Paint(_canvas, _paint, command);
            }
        }

        /// <summary>
        /// Restoring to 1 drops the clip to the area too. Nothing happens if no command needed the
        /// canvas.
        /// </summary>
        public readonly void Close() => _canvas?.RestoreToCount(1);

        SKCanvas Open()
        {
            var canvas = rasterizer._target.CanvasOf(tile);
            // The buffer keeps this canvas for later use, so states left on it must go first.
            canvas.RestoreToCount(1);
            canvas.Save();
            canvas.ResetMatrix();
            canvas.ClipRect(area);
            // Save returns the depth before it, here 2. Restoring to 2 drops the command's clip
            // but keeps the one to the area.
            _savedStates = canvas.Save();
            return canvas;
        }

        void BeginLayer(SKCanvas canvas, in DrawCommand command)
        {
            canvas.RestoreToCount(_savedStates);
            // Skia applies this blend mode when the layer ends, not now. That is how a mask cuts
            // the content below it.
            _paint.BlendMode = command.Blend;
            _paint.Color = SKColors.White;
            _paint.ColorFilter = null;
            canvas.ResetMatrix();
            canvas.SaveLayer(command.Bounds, _paint);
            _savedStates = canvas.Save();
            _clip = -1;
            _openLayers++;
        }

        void EndLayer(SKCanvas canvas)
        {
            // One less than the depth inside the layer is the depth before SaveLayer: from 3 back
            // to 2. This restore draws the layer onto what lies below.
            canvas.RestoreToCount(_savedStates - 1);
            _savedStates = canvas.Save();
            _clip = -1;
            _openLayers--;
        }

        void SetClip(SKCanvas canvas, int clip)
        {
            canvas.RestoreToCount(_savedStates);
            // Without this state, the new clip would narrow the area for all later commands.
            canvas.Save();
            _clip = clip;
            if (clip < 0) return;
            var commands = rasterizer._commands;
            canvas.ResetMatrix();
            canvas.ClipRect(commands.ClipAt(clip).VisibleBounds);
            for (var i = clip; commands.IsRotated(i); i = commands.ClipAt(i).Parent)
            {
                // Skia transforms a clip by the matrix set when it is added, so each rotated clip
                // needs its own.
                canvas.SetMatrix(commands.ClipAt(i).Matrix.ToSkia());
                canvas.ClipRect(commands.ClipAt(i).Rect, SKClipOperation.Intersect, antialias: true);
            }
        }
    }

    static void Paint(SKCanvas canvas, SKPaint paint, in DrawCommand command)
    {
        paint.BlendMode = command.Blend;
        switch (command.Kind)
        {
            case DrawKind.Fill:
                canvas.SetMatrix(command.Matrix.ToSkia());
                paint.Color = new SKColor(command.Color);
                paint.ColorFilter = null;
                paint.IsAntialias = true;
                canvas.DrawRect(command.Part, paint);
                // The paint is shared, and images are drawn without antialiasing.
                paint.IsAntialias = false;
                break;
            case DrawKind.Image:
                if ((command.CachedImage?.Image ?? command.Texture?.Image) is not { } image) break;
                // Only the opacity counts here, as a tint comes from the filter: 0x80336699
                // becomes 0x80FFFFFF.
                paint.Color = new SKColor(command.Color | Painter.White);
                paint.ColorFilter = command.Filter;
                canvas.SetMatrix(command.Matrix.ToSkia());
                var sampling = SamplingOf(command);
                if (command.Part.IsEmpty) canvas.DrawImage(image, 0, 0, sampling, paint);
                else canvas.DrawImage(image, command.Part, command.Part, sampling, paint);
                break;
            case DrawKind.Batch:
                paint.Color = SKColors.White;
                paint.ColorFilter = command.Filter;
                canvas.SetMatrix(command.Matrix.ToSkia());
                command.Batch!.Paint(canvas, paint);
                break;
        }
    }

    static SKSamplingOptions SamplingOf(in DrawCommand command)
    {
        if (command.IsAligned) return Sharp;
        // A texture scaled by 0.4 both ways has the determinant 0.16 and is shrunk in steps; at
        // 0.6, it is 0.36 and stays smooth.
        return LeavesOutPixels(command) ? Shrunk : Smooth;
    }

    /// <summary>
    /// Whether a texture is shown at less than half its size, which would leave out pixels and make edges jagged. Skia then
    /// shrinks it in steps. It keeps the result, so this can't be used for textures that change.
    /// </summary>
    static bool LeavesOutPixels(in DrawCommand command) => command.Texture is not (null or RenderTarget)
        && MathF.Abs(command.Matrix.GetDeterminant()) < .25f;
}
