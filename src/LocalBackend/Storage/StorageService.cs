using System.Collections.Concurrent;
using System.Net;
using System.Text;
using System.Web;
using System.Xml.Linq;

namespace LocalBackend;

/// <summary>Speaks the object storage protocol, with the bucket as the first part of the path.</summary>
public sealed class StorageService(ObjectStore store, IdentityService identities, Func<string, byte[]?> madeUp)
{
    private static readonly XNamespace Xml = "http://s3.amazonaws.com/doc/2006-03-01/";
    private readonly ConcurrentDictionary<string, (string Bucket, string Key)> _uploads = new();

    public async Task<HttpResponseMessage> AnswerAsync(HttpRequestMessage request)
    {
        try
        {
            Authorize(request);
            var path = request.RequestUri!.AbsolutePath.TrimStart('/').Split('/', 2);
            var key = path.Length > 1 ? Uri.UnescapeDataString(path[1]) : "";
            return await AnswerAsync(request, path[0], key, HttpUtility.ParseQueryString(request.RequestUri.Query));
        }
        catch (StorageException failure)
        {
            return Document(new XElement("Error", new XElement("Code", failure.Code), new XElement("Message", failure.Message)), (HttpStatusCode)failure.Status);
        }
    }

    private async Task<HttpResponseMessage> AnswerAsync(
        HttpRequestMessage request, string bucket, string key, System.Collections.Specialized.NameValueCollection query)
    {
        var uploadId = query["uploadId"];
        switch (request.Method.Method)
        {
            case "GET" when key.Length == 0:
                return List(bucket, query["prefix"] ?? "", query["continuation-token"] ?? query["start-after"] ?? "", query["max-keys"]);
            case "GET" or "HEAD":
                return Get(request, bucket, key);
            case "PUT" when uploadId != null:
                return WithETag(await ReceiveAsync(request, bucket, PartKey(Upload(uploadId, bucket, key), int.Parse(query["partNumber"]!))));
            case "PUT" when key.Length > 0:
                return WithETag(await ReceiveAsync(request, bucket, key));
            case "POST" when query.ToString()!.StartsWith("uploads", StringComparison.Ordinal):
                uploadId = Guid.NewGuid().ToString("N");
                _uploads[uploadId] = (bucket, key);
                return Document(new XElement(Xml + "InitiateMultipartUploadResult",
                    new XElement(Xml + "Bucket", bucket), new XElement(Xml + "Key", key), new XElement(Xml + "UploadId", uploadId)));
            case "POST" when uploadId != null:
                return await CompleteAsync(request, bucket, key, Upload(uploadId, bucket, key));
            case "DELETE" when uploadId != null:
                Drop(bucket, Upload(uploadId, bucket, key));
                return Http.Status(HttpStatusCode.NoContent);
            case "DELETE":
                store.Delete(bucket, key);
                return Http.Status(HttpStatusCode.NoContent);
            default:
                throw new StorageException(405, "MethodNotAllowed", "not offered here");
        }
    }

    private HttpResponseMessage Get(HttpRequestMessage request, string bucket, string key)
    {
        if (store.Find(bucket, key) is { } found)
        {
            var response = request.Method == HttpMethod.Head
                ? Http.Status(HttpStatusCode.OK)
                : Http.File(store.PathOf(bucket, key), request.Headers.Range);
            response.Content.Headers.ContentLength ??= found.Size;
            if (request.Method == HttpMethod.Head)
            {
                response.Content.Headers.ContentLength = found.Size;
            }
            response.Content.Headers.LastModified = found.ModifiedAt;
            return WithETag(found, response);
        }
        return madeUp(key) is { } bytes
            ? Http.Bytes(bytes, "application/json")
            : throw new StorageException(404, "NoSuchKey", "The specified key does not exist.");
    }

    private HttpResponseMessage List(string bucket, string prefix, string after, string? mostText)
    {
        var most = int.TryParse(mostText, out var number) ? Math.Clamp(number, 1, 1_000) : 1_000;
        var page = store.List(bucket, prefix).Where(found => string.CompareOrdinal(found.Key, after) > 0).Take(most + 1).ToArray();
        var isCut = page.Length > most;
        return Document(new XElement(Xml + "ListBucketResult",
            new XElement(Xml + "Name", bucket),
            new XElement(Xml + "Prefix", prefix),
            new XElement(Xml + "KeyCount", Math.Min(page.Length, most)),
            new XElement(Xml + "MaxKeys", most),
            new XElement(Xml + "IsTruncated", isCut),
            isCut ? new XElement(Xml + "NextContinuationToken", page[most - 1].Key) : null,
            page.Take(most).Select(found => new XElement(Xml + "Contents",
                new XElement(Xml + "Key", found.Key),
                new XElement(Xml + "LastModified", found.ModifiedAt.ToString("yyyy-MM-ddTHH:mm:ss.fffZ")),
                new XElement(Xml + "ETag", $"\"{found.ETag}\""),
                new XElement(Xml + "Size", found.Size),
                new XElement(Xml + "StorageClass", "STANDARD")))));
    }

    private async Task<HttpResponseMessage> CompleteAsync(HttpRequestMessage request, string bucket, string key, string uploadId)
    {
        var order = XDocument.Parse(await request.Content!.ReadAsStringAsync());
        var parts = order.Descendants().Where(element => element.Name.LocalName == "PartNumber")
            .Select(element => PartKey(uploadId, int.Parse(element.Value))).ToArray();
        if (parts.Length == 0 || parts.Any(part => store.Find(bucket, part) == null))
        {
            throw new StorageException(400, "InvalidPart", "a part is missing");
        }
        var whole = await store.PutAsync(bucket, key, async target =>
        {
            foreach (var part in parts)
            {
                await using var source = File.OpenRead(store.PathOf(bucket, part));
                await source.CopyToAsync(target);
            }
        });
        Drop(bucket, uploadId);
        return Document(new XElement(Xml + "CompleteMultipartUploadResult",
            new XElement(Xml + "Bucket", bucket), new XElement(Xml + "Key", key), new XElement(Xml + "ETag", $"\"{whole.ETag}\"")));
    }

    private async Task<StoredObject> ReceiveAsync(HttpRequestMessage request, string bucket, string key)
    {
        var isWrapped = Header(request, "x-amz-content-sha256").StartsWith("STREAMING-", StringComparison.Ordinal);
        var length = long.TryParse(Header(request, "x-amz-decoded-content-length"), out var declared) ? declared : (long?)null;
        await using var body = request.Content == null ? Stream.Null : await request.Content.ReadAsStreamAsync();
        return await store.PutAsync(bucket, key, target => ChunkedUpload.CopyAsync(body, target, isWrapped, length));
    }

    /// <summary>Only who got keys from the identity pool may read or write.</summary>
    private void Authorize(HttpRequestMessage request)
    {
        var credential = Header(request, "Authorization").Split("Credential=") is [_, var rest] ? rest.Split('/')[0] : "";
        if (!identities.IsValid(credential, Header(request, "x-amz-security-token")))
        {
            throw new StorageException(403, "ExpiredToken", "The provided token has expired.");
        }
    }

    private string Upload(string uploadId, string bucket, string key) =>
        _uploads.TryGetValue(uploadId, out var upload) && upload == (bucket, key)
            ? uploadId
            : throw new StorageException(404, "NoSuchUpload", "there is no such upload");

    private void Drop(string bucket, string uploadId)
    {
        foreach (var part in store.List(bucket, PartPrefix(uploadId)).ToArray())
        {
            store.Delete(bucket, part.Key);
        }
        _uploads.TryRemove(uploadId, out _);
    }

    private static string PartPrefix(string uploadId) => $".upload/{uploadId}/";

    private static string PartKey(string uploadId, int number) => PartPrefix(uploadId) + number.ToString("00000");

    private static HttpResponseMessage WithETag(StoredObject stored, HttpResponseMessage? response = null)
    {
        response ??= Http.Status(HttpStatusCode.OK);
        response.Headers.ETag = new($"\"{stored.ETag}\"");
        return response;
    }

    private static string Header(HttpRequestMessage request, string name) =>
        request.Headers.TryGetValues(name, out var values) || request.Content?.Headers.TryGetValues(name, out values) == true
            ? string.Join(", ", values)
            : "";

    private static HttpResponseMessage Document(XElement root, HttpStatusCode status = HttpStatusCode.OK) =>
        Http.Bytes(Encoding.UTF8.GetBytes(new XDocument(root).ToString(SaveOptions.DisableFormatting)), "application/xml", status);
}
