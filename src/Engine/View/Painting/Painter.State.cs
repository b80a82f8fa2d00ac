using SkiaSharp;

namespace Engine;

/// <summary>The visual that is adding its draw commands.</summary>
sealed partial class Painter
{
    struct VisualState()
    {
        /// <summary>From the node's units to the pixels of the target.</summary>
        public Matrix3x2 ToPixels;

        /// <summary>Pixels per unit of the canvas around it, or of the world.</summary>
        public float PixelsPerUnit;

        /// <summary>The index of the innermost clip around it, or -1.</summary>
        public int Clip = -1;
        public Motion Motion;

        /// <summary>Whether it moves so fast that nobody notices if it is aligned to whole pixels.</summary>
        public bool IsFast;

        /// <summary>Whether it moves only up and down, or only sideways. Along the other axis, it stays aligned to whole pixels.</summary>
        public bool StaysAlignedX, StaysAlignedY;
        public float Alpha = 1;
        public Color? Tint;

        /// <summary>Whether its colour isn't changing, so that cached images can include the tint.</summary>
        public bool IsTintSteady;

        /// <inheritdoc cref="Visual.Soft"/>
        public bool IsSoft;
        public SKBlendMode Blend = SKBlendMode.SrcOver;

        /// <summary>The factor by which the camera has zoomed since the images were made. 1 in canvases, which don't zoom.</summary>
        public float Zoom = 1;

        /// <summary>Whether it wasn't completely shown in the last frame.</summary>
        public bool IsNew;

        /// <summary>The number of frames since it should have appeared.</summary>
        public long Age = MaxLateFrames;

        /// <summary>The bounds of those of its parts whose images aren't ready; null if there are none.</summary>
        public SKRect? MissingBounds;

        /// <summary>Whether its images are made in exactly the size and rotation in which they are seen.</summary>
        public readonly bool IsExact => !IsSoft && Motion is Motion.Rests or Motion.Slides;
    }

    VisualState StateOf(Visual visual, in DisplayList.Item item)
    {
        var motion = MotionOf(visual, item);
        var slides = motion == Motion.Slides;
        var staysAligned = slides && _camera.IsSteady;
        return new()
        {
            ToPixels = _camera.ToPixels(item),
            PixelsPerUnit = item.CanvasScale * _camera.Scale,
            Clip = item.Clip < 0 ? -1 : _camera.FirstClip + item.Clip,
            Motion = motion,
            IsFast = slides && visual.MovedBy.Length() * _camera.Scale > FastPixelsPerFrame,
            StaysAlignedX = staysAligned && visual.MovedBy.X == 0,
            StaysAlignedY = staysAligned && visual.MovedBy.Y == 0,
            Alpha = item.Alpha,
            Tint = visual.Material?.Color,
            IsTintSteady = IsSinglePicture || visual.IsColorSteady,
            IsSoft = visual.Soft,
            Blend = visual.Material is { Blend: BlendMode.Add } ? SKBlendMode.Plus : SKBlendMode.SrcOver,
            Zoom = item.IsInCanvas ? 1 : _camera.Zoom,
        };
    }

    /// <summary>Returns how a visual moves on the target. If the camera has moved, everything that rests in the world slides.</summary>
    Motion MotionOf(Visual visual, in DisplayList.Item item)
    {
        if (IsSinglePicture) return Motion.Rests;
        var restsInWorld = visual.Motion == Motion.Rests && !item.IsInCanvas;
        return _camera.HasMoved && restsInWorld ? Motion.Slides : visual.Motion;
    }
}
