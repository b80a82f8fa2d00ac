/*
 * Passes the loop's stepping and resetting on to clips and tweens, clips first where one method
 * handles both.
 */
namespace Engine;

public static partial class Loop
{
    static partial void StepClips() => ClipPlayer.StepAll();
    static partial void StepTweens() => Tweens.Step();

    static partial void StepNewMotion()
    {
        ClipPlayer.StepNew();
        Tweens.StepNew();
    }

    static partial void ResetMotion()
    {
        ClipPlayer.Reset();
        Tweens.Reset();
    }
}
