namespace Engine;

/// <summary>Takes screenshots, at the end of a frame. They belong to the caller and outlive the scene.</summary>
public static class Capture
{
    /// <summary>The maximum number of frames to wait until all images are ready.</summary>
    const int MaxPreparationFrames = 60;

    /// <summary>
    /// Takes a picture of all cameras together, 640 x 1136 pixels whatever the window's size. The player doesn't see this
    /// frame: callers hide popups for the picture, or something else has just closed, and the screen behind would flash up.
    /// </summary>
    public static async Task<Texture> Screen(CancellationToken token = default)
    {
        Display.HideNextFrame();
        await Wait.EndOfFrame(token);
        return Display.IsWatched ? new Texture(Display.CaptureFrame()) : Texture.Empty((int)Engine.Camera.Screen.X, (int)Engine.Camera.Screen.Y);
    }

    /// <summary>Takes a picture of one camera, transparent where it sees nothing. This takes a few frames, so that the game doesn't stutter.</summary>
    public static async Task<Texture> Camera(Camera camera, int width, int height, CancellationToken token = default)
    {
        using var buffer = await OpenAsync(width, height);
        await Wait.EndOfFrame(token);
        if (Display.IsShown) Display.Prepare(camera, buffer);
        for (var frame = 0; frame < MaxPreparationFrames && !Display.IsReady; frame++) await Wait.EndOfFrame(token);
        Display.Render(camera, buffer);
        return buffer.MoveToTexture();
    }

    /// <summary>Creates a buffer and clears it on another thread: the operating system is slow to provide memory that is used for the first time.</summary>
    static async Task<PixelBuffer> OpenAsync(int width, int height)
    {
        var buffer = new PixelBuffer(width, height);
        if (Display.IsShown) await Task.Run(buffer.Clear);
        return buffer;
    }
}
