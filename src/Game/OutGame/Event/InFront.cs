namespace Ostra.OutGame.Event;

/// <summary>Lets a screen stand before header and footer for a while.</summary>
public static class InFront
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
