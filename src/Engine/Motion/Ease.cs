/*
 * Turns linear progress into eased progress for tweens. ValueTween passes the elapsed part of a
 * round to At and interpolates with the result, so each curve has to lead from 0 to 1, whatever it
 * does in between.
 */
namespace Engine;

/// <summary>How progress is distributed over the duration of a movement.</summary>
public enum Ease
{
    /// <summary>
    /// Has no arm in At and falls through to the default, as would a new member without an arm.
    /// </summary>
    Linear,
    InSine, OutSine, InOutSine,
    InQuad, OutQuad, InOutQuad,
    InCubic, OutCubic, InOutCubic,
    InQuart, OutQuart, InOutQuart,
    InBack, OutBack, OutBounce,
    Flash, OutFlash,
}

public static class Eases
{
    const float BackOvershoot = 1.70158f;

    /// <summary>The progress at time <paramref name="t"/>. Both run from 0 to 1; some easings overshoot on the way.</summary>
    public static float At(this Ease ease, float t) => ease switch
    {
        Ease.InSine => 1 - MathF.Cos(t * MathF.PI / 2),
        Ease.OutSine => MathF.Sin(t * MathF.PI / 2),
        Ease.InOutSine => (1 - MathF.Cos(t * MathF.PI)) / 2,
        Ease.InQuad => t * t,
        Ease.OutQuad => t * (2 - t),
        Ease.InOutQuad => InOut(t, 2),
        Ease.InCubic => t * t * t,
        Ease.OutCubic => 1 - MathF.Pow(1 - t, 3),
        Ease.InOutCubic => InOut(t, 3),
        Ease.InQuart => t * t * t * t,
        Ease.OutQuart => 1 - MathF.Pow(1 - t, 4),
        Ease.InOutQuart => InOut(t, 4),
        Ease.InBack => t * t * ((BackOvershoot + 1) * t - BackOvershoot),
        Ease.OutBack => 1 + (t - 1) * (t - 1) * ((BackOvershoot + 1) * (t - 1) + BackOvershoot),
        Ease.OutBounce => Bounce(t),
        Ease.Flash => t >= 1 ? 1 : MathF.Floor(t * FlashCount) % 2,
        Ease.OutFlash => t >= 1 ? 1 : (MathF.Floor(t * FlashCount) % 2) * (1 - t) + t,
        _ => t,
    };

    /// <summary>
    /// Five equal spans alternate between low and high: Flash gives 0 at t = .1 and 1 at .3.
    /// OutFlash has t as its low value, so its flashes get weaker.
    /// </summary>
    const int FlashCount = 5;

    /// <summary>
    /// The second half mirrors the first, and they meet at .5. With power 2, .25 gives .125 and .75
    /// gives .875.
    /// </summary>
    static float InOut(float t, int power) => t < .5f
        ? MathF.Pow(2 * t, power) / 2
        : 1 - MathF.Pow(2 - 2 * t, power) / 2;

    static float Bounce(float t)
    {
        const float height = 7.5625f, width = 2.75f;
        // The arm is chosen by the original t. The assignment inside it then measures t from the
        // middle of that arc, and the second factor already uses the shifted value.
        return t switch
        {
            < 1 / width => height * t * t,
            < 2 / width => height * (t -= 1.5f / width) * t + .75f,
            < 2.5f / width => height * (t -= 2.25f / width) * t + .9375f,
            _ => height * (t -= 2.625f / width) * t + .984375f,
        };
    }
}
