using System.Net;
using Engine;

namespace LocalBackend;

/// <summary>Serves what the content build made: master archives from their pack, everything else from files.</summary>
public sealed class DownloadService(string? folder)
{
    readonly Lazy<Pack?> _master = new(() => OpenMaster(folder));

    /// <summary>Returns a master archive, or null if there is none of that name.</summary>
    public byte[]? ReadArchive(string path) => _master.Value?.Read(path);

    public HttpResponseMessage Answer(HttpRequestMessage request)
    {
        var path = Uri.UnescapeDataString(request.RequestUri!.AbsolutePath).TrimStart('/');
        if (ReadArchive(path) is { } archive) return Http.Bytes(archive, "application/octet-stream");
        if (folder is null) return Http.Status(HttpStatusCode.NotFound);
        var root = Path.GetFullPath(folder) + Path.DirectorySeparatorChar;
        var file = Path.GetFullPath(Path.Combine(root, path));
        return file.StartsWith(root, StringComparison.Ordinal) && File.Exists(file)
            ? Http.File(file, request.Headers.Range)
            : Http.Status(HttpStatusCode.NotFound);
    }

    static Pack? OpenMaster(string? folder)
    {
        if (folder is null) return null;
        var path = Path.Combine(folder, "master.pack");
        return File.Exists(path) ? new Pack(path) : null;
    }
}
