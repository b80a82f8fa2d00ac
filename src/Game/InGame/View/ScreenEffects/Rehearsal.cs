namespace Ostra.InGame.View;

/// <summary>
/// Large pictures take longer to paint than a frame has. Whoever knows that one is going to be shown has it got ready
/// meanwhile: a copy is set up where it will stand, and goes again before anybody sees it.
/// </summary>
static class Rehearsal
{
    public static void Of(Component? copy)
    {
        if (copy is null) return;
        Display.Prepare(copy.Node);
        copy.Node.Destroy();
    }
}
