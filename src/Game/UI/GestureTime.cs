namespace Ostra.UI;

/// <summary>Makes gestures that measure the movement in a single frame independent of the frame rate.</summary>
static class GestureTime
{
    /// <summary>
    /// The length of the current frame in sixtieths of a second, as the thresholds of gestures are meant for 60 frames a second.
    /// A frame after a hitch can be extremely short, so its effect is limited.
    /// </summary>
    public static float FrameSixtieths => MathF.Max(Time.RealDelta, 1 / 240f) * 60;
}
