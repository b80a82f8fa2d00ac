using System.Net;
using Packer;

namespace Ostra.Data.Master;

/// <summary>Serves the game's own master data, except where a test puts something else in its place.</summary>
sealed class ArchiveServer : HttpMessageHandler
{
    static readonly Dictionary<string, MasterArchive> Languages = [];
    static readonly Dictionary<string, byte[]> Built = [];

    public Dictionary<string, byte[]> Others { get; } = [];
    public HashSet<string> Down { get; } = [];
    public List<string> Asked { get; } = [];

    protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellation)
    {
        var key = Path.GetFileName(request.RequestUri!.AbsolutePath).Replace(".json.encrypted.zip", "");
        lock (Asked)
        {
            Asked.Add(key);
            if (Down.Contains(key)) return Task.FromResult(new HttpResponseMessage(HttpStatusCode.NotFound));
            if (!Others.TryGetValue(key, out var archive) && !Built.TryGetValue(request.RequestUri.AbsolutePath, out archive))
            {
                var language = request.RequestUri.Segments[^2].Trim('/');
                if (!Languages.TryGetValue(language, out var content)) content = Languages[language] = new(ContentFile.All(Checkout.Content), language);
                archive = Built[request.RequestUri.AbsolutePath] = content.Build(key);
            }
            return Task.FromResult(new HttpResponseMessage { Content = new ByteArrayContent(archive) });
        }
    }
}
