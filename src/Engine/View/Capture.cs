namespace Engine;

/// <summary>Pictures of what is on the screen. They come at the end of a frame, belong to the caller and outlive their scene.</summary>
public static class Capture
{
    /// <summary>Frames.</summary>
    const int LongestPreparation = 60;

    /// <summary>All cameras together, 640 x 1136 whatever the window's size.</summary>
    public static async Task<Texture> Screen(CancellationToken token = default)
    {
        await Wait.EndOfFrame(token);
        return Display.IsWatched ? new Texture(Display.Grab()) : Texture.Empty((int)Engine.Camera.Screen.X, (int)Engine.Camera.Screen.Y);
    }

    /// <summary>One camera alone, transparent where it sees nothing. It comes some frames later, so that the screen doesn't halt.</summary>
    public static async Task<Texture> Camera(Camera camera, int width, int height, CancellationToken token = default)
    {
        using var sheet = await OpenAsync(width, height);
        await Wait.EndOfFrame(token);
        if (Display.IsShown) Display.Prepare(camera, sheet);
        for (var frame = 0; frame < LongestPreparation && !Display.IsReady; frame++) await Wait.EndOfFrame(token);
        Display.Shoot(camera, sheet);
        return sheet.Give();
    }

    /// <summary>The system takes its time to find new memory when that is touched first.</summary>
    static async Task<Sheet> OpenAsync(int width, int height)
    {
        var sheet = new Sheet(width, height);
        if (Display.IsShown) await Task.Run(sheet.Clear);
        return sheet;
    }
}
