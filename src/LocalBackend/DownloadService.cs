using System.Net;

namespace LocalBackend;

/// <summary>Serves what the content build made, whole or in part.</summary>
public sealed class DownloadService(string? folder)
{
    public HttpResponseMessage Answer(HttpRequestMessage request)
    {
        if (folder == null)
        {
            return Http.Status(HttpStatusCode.NotFound);
        }
        var root = Path.GetFullPath(folder) + Path.DirectorySeparatorChar;
        var path = Path.GetFullPath(Path.Combine(root, Uri.UnescapeDataString(request.RequestUri!.AbsolutePath).TrimStart('/')));
        return path.StartsWith(root, StringComparison.Ordinal) && File.Exists(path)
            ? Http.File(path, request.Headers.Range)
            : Http.Status(HttpStatusCode.NotFound);
    }
}
