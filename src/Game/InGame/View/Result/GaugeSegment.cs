namespace Ostra.InGame.View;

/// <summary>The part of a gain in experience that lies within one level.</summary>
/// <param name="Min">The experience at which the level begins.</param>
/// <param name="Max">The experience at which the next level begins.</param>
public readonly record struct GaugeSegment(int From, int To, int Min, int Max)
{
    public bool ReachesMax => To >= Max;
    public float FillRate(int value) => Min == Max ? 0 : Math.Clamp((float)(value - Min) / (Max - Min), 0, 1);

    /// <param name="thresholds">The experience at which the first level begins, the next one, and so on.</param>
    public static IReadOnlyList<GaugeSegment> Build(int start, int end, IReadOnlyList<int> thresholds)
    {
        var segments = new List<GaugeSegment>();
        for (var i = 0; i + 1 < thresholds.Count; i++)
        {
            var min = thresholds[i];
            var max = thresholds[i + 1];
            var isFirst = i == 0;
            var isLast = i + 2 == thresholds.Count;
            segments.Add(new(isFirst ? start : min, isLast ? end : max, min, max));
        }
        return segments;
    }
}
