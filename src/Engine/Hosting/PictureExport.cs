using SkiaSharp;

namespace Engine;

/// <summary>Saves pictures from the game among the player's own ones, so that they can be shared.</summary>
public static class PictureExport
{
    /// <summary>The game's folder inside the player's picture folder or, if there is none, inside the data folder.</summary>
    public static string Folder => Path.Combine(App.Host?.PictureFolder is { Length: > 0 } own ? own : Files.Path("pictures"), App.Name);

    /// <summary>Saves a picture as a new file and copies it to the clipboard. If the clipboard takes no pictures, opens the folder instead.</summary>
    /// <returns>Whether the picture is on the clipboard.</returns>
    /// <exception cref="IOException">The disk is full, for instance.</exception>
    public static async Task<bool> ShareAsync(Texture picture)
    {
        var folder = Folder;
        var file = Path.Combine(folder, $"{App.Name} {TimeProvider.System.GetLocalNow():yyyy-MM-dd HH.mm.ss.ff}.png");
        // Copy the pixels, since the texture may be disposed with the screen that shows it while this is still running.
        var pixels = new SKBitmap(new SKImageInfo(picture.Width, picture.Height));
        picture.Image!.ReadPixels(pixels.Info, pixels.GetPixels(), pixels.RowBytes, 0, 0);
        var png = await Task.Run(() =>
        {
            using var copy = pixels;
            using var data = copy.Encode(SKEncodedImageFormat.Png, 100);
            var bytes = data.ToArray();
            Files.Replace(file, bytes);
            return bytes;
        });
        if (App.Host is not { } host) return false;
        if (host.CopyPicture(png)) return true;
        host.Open(folder);
        return false;
    }
}
