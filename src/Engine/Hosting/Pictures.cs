using SkiaSharp;

namespace Engine;

/// <summary>Pictures that the player takes out of the game, into their own ones and from there to whomever they want.</summary>
public static class Pictures
{
    /// <summary>In the system's folder for pictures. Without a host they stay with the game's data.</summary>
    public static string Folder => Path.Combine(App.Host?.PictureFolder is { Length: > 0 } own ? own : Files.Path("pictures"), App.Name);

    /// <summary>
    /// Keeps it as a file of its own. It is on the clipboard then; where the system doesn't take pictures there, the folder is shown.
    /// </summary>
    /// <returns>Whether it can be pasted.</returns>
    /// <exception cref="IOException">The disk is full, for instance.</exception>
    public static async Task<bool> ShareAsync(Texture picture)
    {
        var folder = Folder;
        var file = Path.Combine(folder, $"{App.Name} {TimeProvider.System.GetLocalNow():yyyy-MM-dd HH.mm.ss.ff}.png");
        // A copy, since the picture may go with whatever shows it while this is still at work.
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
        host.Open(new Uri(folder).AbsoluteUri);
        return false;
    }
}
