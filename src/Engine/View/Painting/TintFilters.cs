using SkiaSharp;

namespace Engine;

/// <summary>The colour filters with which Skia tints images.</summary>
sealed class TintFilters
{
    const int MaxCount = 256;

    readonly Dictionary<uint, SKColorFilter> _filters = [];

    /// <param name="tint">Red, green and blue.</param>
    /// <param name="hasOneColor">Whether the image has only one colour, which the tint replaces. Otherwise, it multiplies the colours.</param>
    public SKColorFilter Get(uint tint, bool hasOneColor)
    {
        var key = hasOneColor ? tint | 0x1000000 : tint;
        if (!_filters.TryGetValue(key, out var filter)) _filters[key] = filter = Create(tint, hasOneColor);
        return filter;
    }

    /// <inheritdoc cref="Get"/>
    public static SKColorFilter Create(uint tint, bool hasOneColor) =>
        SKColorFilter.CreateBlendMode(new SKColor(tint | 0xff000000), hasOneColor ? SKBlendMode.SrcIn : SKBlendMode.Modulate);

    /// <summary>Removes all filters if there are too many. Must not be called while draw commands use them.</summary>
    public void Trim()
    {
        if (_filters.Count <= MaxCount) return;
        foreach (var filter in _filters.Values) filter.Dispose();
        _filters.Clear();
    }
}
