namespace Engine;

/// <summary>Draws particles and trails: many copies of one image in one command.</summary>
sealed partial class Painter
{
    readonly List<ImageBatch> _batches = [];
    int _batchCount;

    /// <summary>Begins a batch. The caller then sets each of the copies and calls <see cref="EndBatch"/>.</summary>
    /// <param name="diameter">The diameter of the largest copy in world units, for which the image is made.</param>
    public ImageBatch BeginBatch(Drawing drawing, float diameter, int count)
    {
        if (_batchCount == _batches.Count) _batches.Add(new());
        var batch = _batches[_batchCount++];
        // Use only a few sizes, so that particles that change theirs need no new images.
        var bounds = drawing.Bounds;
        var pixels = MathF.Max(1, diameter * _camera.Scale);
        var size = MathF.Pow(2, MathF.Ceiling(MathF.Log2(pixels) * 2) / 2);
        var imageMatrix = Matrix3x2.CreateScale(size / MathF.Max(bounds.Width, bounds.Height));
        batch.Begin(_cache.Get(drawing, ref imageMatrix, White), count, _visual.Alpha);
        return batch;
    }

    public void EndBatch(ImageBatch batch)
    {
        if (batch.Count == 0) return;
        var bounds = _camera.View.Map(batch.Bounds);
        if (IsHidden(bounds)) return;
        var tint = (_visual.Tint?.Bits ?? White) & White;
        // Particles move in every frame, so the command's hash must change.
        _commands.ContentVersion = (ulong)Time.Frame;
        _commands.Add(new()
        {
            Kind = DrawKind.Batch, Batch = batch, Matrix = Matrix3x2.CreateScale(1, -1) * _camera.View, Color = uint.MaxValue,
            Filter = tint == White ? null : _filters.Get(tint, hasOneColor: false), Blend = _visual.Blend, Clip = ClipFor(bounds), Bounds = bounds,
        });
    }
}
