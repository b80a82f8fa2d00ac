/*
 * Serves GET, HEAD and PUT requests for stored objects. AnswerAsync first resolves the caller's
 * identity, then splits the path into bucket and key and passes them to Get or ReceiveAsync. Reads
 * fall back to made-up content, while writes must claim the object in the state file before the
 * store receives the body. A StorageException from any of these steps becomes an XML error reply;
 * other exceptions reach the caller.
 */
using System.Net;
using System.Text;
using System.Xml.Linq;
using Shared.Utility;

namespace LocalBackend;

/// <summary>
/// Implements the object storage protocol, with the bucket as the first part of the path. Every installation gets keys, so
/// these only allow what the game needs: reading an object whose name is known, and writing one that nobody else has created.
/// </summary>
public sealed class StorageService(ObjectStore store, IdentityService identities, StateFile state, Func<string, byte[]?> madeUp)
{
    const long MaxObjectBytes = 64 * 1024 * 1024;
    readonly Lock _lock = new();

    public async Task<HttpResponseMessage> AnswerAsync(HttpRequestMessage request)
    {
        try
        {
            var identity = Authorize(request);
            // The path is split while still escaped, so "/b/x/y%20z" gives bucket "b" and key "x/y
            // z".
            var path = request.RequestUri!.AbsolutePath.TrimStart('/').Split('/', 2);
            var bucket = path[0];
            var key = path.Length > 1 ? Uri.UnescapeDataString(path[1]) : "";
            // Multipart uploads carry this query parameter and are refused with 403, like every
            // other unsupported request.
            var isPart = request.RequestUri.Query.Contains("uploadId", StringComparison.Ordinal);
            return request.Method.Method switch
            {
                "GET" or "HEAD" when key.Length > 0 => Get(request, bucket, key),
                "PUT" when key.Length > 0 && !isPart => await ReceiveAsync(request, bucket, key, identity),
                _ => throw new StorageException(403, "AccessDenied", "Access Denied"),
            };
        }
        catch (StorageException failure)
        {
            return Document(new XElement("Error", new XElement("Code", failure.Code), new XElement("Message", failure.Message)),
                (HttpStatusCode)failure.Status);
        }
    }

    HttpResponseMessage Get(HttpRequestMessage request, string bucket, string key)
    {
        // A stored object takes precedence over a made-up one. The latter is sent without an ETag
        // or modification date.
        if (store.Find(bucket, key) is not { } found)
        {
            return madeUp(key) is { } bytes
                ? Http.Bytes(bytes, "application/json")
                : throw new StorageException(404, "NoSuchKey", "The specified key does not exist.");
        }
        var isHead = request.Method == HttpMethod.Head;
        var response = isHead ? Http.Status(HttpStatusCode.OK) : Http.File(store.PathOf(bucket, key), request.Headers.Range);
        // A HEAD reply has no body to measure, so the size is set by hand.
        if (isHead) response.Content.Headers.ContentLength = found.Size;
        response.Content.Headers.LastModified = found.ModifiedAt;
        return WithETag(found, response);
    }

    async Task<HttpResponseMessage> ReceiveAsync(HttpRequestMessage request, string bucket, string key, string identity)
    {
        var isWrapped = Header(request, "x-amz-content-sha256").StartsWith("STREAMING-", StringComparison.Ordinal);
        // For a chunked body this is the size without the framing, which CopyAsync later compares
        // with what it wrote.
        var length = long.TryParse(Header(request, "x-amz-decoded-content-length"), out var declared) ? declared : (long?)null;
        // If no length is known, the comparison with null is false and the upload goes on; the
        // LimitedStream below gets the same limit.
        if ((length ?? request.Content?.Headers.ContentLength) > MaxObjectBytes) throw new TooLargeException();
        // Claiming comes before the body is read, so another owner's object is never replaced. The
        // claim stays if the upload then fails, and the same identity can try again.
        Claim(store.PathOf(bucket, key), identity);
        var content = request.Content is null ? Stream.Null : await request.Content.ReadAsStreamAsync();
        await using var body = new LimitedStream(content, MaxObjectBytes);
        return WithETag(await store.PutAsync(bucket, key, target => ChunkedUpload.CopyAsync(body, target, isWrapped, length)));
    }

    /// <summary>
    /// The final slash matters because StateFile.Load matches by prefix: without it, the owner of
    /// "b/oab" would also be found for "b/oa". The place is a path relative to the store's folder,
    /// the form that ObjectStore.Remove returns.
    /// </summary>
    public static string OwnerKey(string place) => $"owner/{place}/";

    /// <summary>
    /// Makes the identity the owner of an object, or refuses if another one owns it.
    /// Objects from before owners were recorded belong to the first who replaces them.
    /// </summary>
    void Claim(string path, string identity)
    {
        var owner = OwnerKey(Path.GetRelativePath(store.Folder, path));
        // Loading and putting must be one step, or two first uploads could both find no owner.
        // StateFile locks only each single call.
        lock (_lock)
        {
            // If the identity already owns the object, no case matches and nothing happens.
            switch (state.Load<string>(owner))
            {
                case []:
                    state.Put(owner, identity);
                    break;
                case [var other] when other != identity:
                    throw new StorageException(403, "AccessDenied", "Access Denied");
            }
        }
    }

    /// <summary>Returns the identity that sent a request. Only those who have keys from the identity pool may read or write.</summary>
    string Authorize(HttpRequestMessage request)
    {
        // Takes the access key id, so "Credential=ASIA12/x/y" gives "ASIA12". A missing header
        // gives an empty id, for which no token was signed, so the request ends in 403.
        var credential = Header(request, "Authorization").Split("Credential=") is [_, var rest] ? rest.Split('/')[0] : "";
        return identities.Find(credential, Header(request, "x-amz-security-token"))
            ?? throw new StorageException(403, "ExpiredToken", "The provided token has expired.");
    }

    static HttpResponseMessage WithETag(StoredObject stored, HttpResponseMessage? response = null)
    {
        response ??= Http.Status(HttpStatusCode.OK);
        // The header type accepts only a quoted tag, while the store keeps the bare hash.
        response.Headers.ETag = new($"\"{stored.ETag}\"");
        return response;
    }

    /// <summary>
    /// Looks in the content headers too, because .NET keeps them apart from the request's own. A
    /// missing header gives an empty string, so callers can split or parse the result without a
    /// null check.
    /// </summary>
    static string Header(HttpRequestMessage request, string name) =>
        request.Headers.TryGetValues(name, out var values) || request.Content?.Headers.TryGetValues(name, out values) == true
            ? string.Join(", ", values)
            : "";

    static HttpResponseMessage Document(XElement root, HttpStatusCode status) =>
        Http.Bytes(Encoding.UTF8.GetBytes(new XDocument(root).ToString(SaveOptions.DisableFormatting)), "application/xml", status);
}
