namespace Ostra.InGame.View;

/// <summary>
/// Prepares the images of large effects, which take longer to render than one frame. For this,
/// a copy of the effect is set up in its place in advance, and destroyed before it is drawn.
/// </summary>
static class Prerendering
{
    public static void Of(Component? copy)
    {
        if (copy is null) return;
        Display.Prepare(copy.Node);
        copy.Node.Destroy();
    }
}
