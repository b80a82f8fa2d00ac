namespace Bench.Drawing;

/// <summary>What a story or a popup with a blurred ground takes of the frame in which it opens, in a large window.</summary>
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
            using var picture = new Texture(Display.Grab());
            using var blurred = Blur.Of(picture);
        };
    }
}
