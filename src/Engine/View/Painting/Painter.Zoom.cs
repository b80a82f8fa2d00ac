namespace Engine;

/// <summary>
/// Zooming cameras. New images in each frame would take far too long: the previous ones
/// are scaled until the camera stops or has come a long way, and the new ones are ready.
/// </summary>
sealed partial class Painter
{
    /// <summary>The factor after which a camera gets new images while it is still zooming. Until then, the old ones are sharp enough.</summary>
    const float MaxZoomOfImages = 2;

    void BeginZoom(Camera camera)
    {
        if (IsSinglePicture) return;
        // Zooming out shows ever more, which would need huge images at the old scale.
        while (_camera.Scale < camera.SharpScale / MaxZoomOfImages) camera.SharpScale /= MaxZoomOfImages;
        if (camera.SharpScale != 0) _camera.Zoom = _camera.Scale / camera.SharpScale;
        if (!camera.IsZooming || camera.SharpScale == 0) _camera.NextImageScale = 1;
        else if (_camera.Zoom > MaxZoomOfImages) _camera.NextImageScale = MaxZoomOfImages / _camera.Zoom;
    }

    /// <summary>Returns the matrix of the image from which a drawing is shown during a zoom. Requests the next image if it is needed.</summary>
    /// <param name="matrix">The matrix of the image that would be sharp now.</param>
    Matrix3x2 MatrixInZoom(Drawing drawing, in Matrix3x2 matrix, Color color)
    {
        if (_camera.NextImageScale > 0 && ApplyVisual(ref color))
        {
            var next = matrix * _camera.NextImageScale;
            var limited = LimitSize(drawing, next);
            var wasPreparing = _cache.IsPreparing;
            _cache.IsPreparing = true;
            var image = _cache.Get(drawing, ref limited, _visual.IsTintSteady ? color.Bits & White : White);
            _cache.IsPreparing = wasPreparing;
            if (image.StripsLeft == 0) return next;
            _camera.IsNextImageMissing = true;
        }
        return matrix * (1 / _visual.Zoom);
    }

    /// <summary>Lets the camera use its new images from the next frame on, if all are ready.</summary>
    void EndZoom(Camera camera)
    {
        if (_camera.NextImageScale > 0 && !_camera.IsNextImageMissing) camera.SharpScale = _camera.Scale * _camera.NextImageScale;
    }
}
