namespace Bench.Drawing;

/// <summary>
/// Takes a picture of the screen and blurs it, in a large window. Stories and
/// popups with a blurred background do that in the frame in which they open.
/// </summary>
public sealed class ScreenPicture : DrawingCase
{
    public override string Name => "blurred picture of the screen, 1217 x 2160";
    public override double Budget => 12;

    protected override Action Prepare(BattleScene scene)
    {
        Display.Resize(1217, 2160);
        scene.Step();
        return static () =>
        {
            using var picture = new Texture(Display.CaptureFrame());
            using var blurred = Blur.Of(picture);
        };
    }
}
