namespace Engine;

public static partial class Loop
{
    static partial void StepClips() => ClipPlayer.StepAll();

    static partial void StepNewMotion() => ClipPlayer.StepNew();

    static partial void ResetMotion() => ClipPlayer.Reset();
}
