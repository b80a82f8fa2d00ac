namespace Ostra.OutGame.Event;

/// <summary>Draws a screen in front of the header and footer while something is shown.</summary>
public static class InFrontOfHeader
{
    public static async Task ShowAsync(Camera camera, Func<Task> work)
    {
        var depth = camera.Depth;
        camera.Depth = AppConstants.OverlayCameraDepth;
        try
        {
            await work();
        }
        finally
        {
            camera.Depth = depth;
        }
    }
}
