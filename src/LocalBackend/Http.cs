using System.Net;
using System.Net.Http.Headers;
using System.Text;
using System.Text.Json.Nodes;
using Shared.Utility;

namespace LocalBackend;

static class Http
{
    public static HttpResponseMessage Status(HttpStatusCode status) => new(status) { Content = new ByteArrayContent([]) };

    public static HttpResponseMessage Json(byte[] json) => Bytes(json, "application/json");

    public static HttpResponseMessage Json(JsonNode json, HttpStatusCode status = HttpStatusCode.OK) =>
        Bytes(Encoding.UTF8.GetBytes(json.ToJsonString()), "application/json", status);

    public static HttpResponseMessage Bytes(byte[] bytes, string type, HttpStatusCode status = HttpStatusCode.OK) =>
        new(status) { Content = new ByteArrayContent(bytes) { Headers = { ContentType = new MediaTypeHeaderValue(type) } } };

    /// <summary>Answers with a file, or the requested part of it, so that an interrupted download can be continued.</summary>
    public static HttpResponseMessage File(string path, RangeHeaderValue? range)
    {
        var file = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete, bufferSize: 0);
        var length = file.Length;
        var part = range?.Ranges.FirstOrDefault();
        var from = 0L;
        var to = length - 1;
        if (part?.From is { } first)
        {
            from = first;
            if (part.To is { } last) to = Math.Min(last, to);
        }
        else if (part?.To is { } count)
        {
            from = Math.Max(0, length - count);   // without a start, the range is the end of the file
        }
        if (part is not null && from > to)
        {
            file.Dispose();
            var refused = Status(HttpStatusCode.RequestedRangeNotSatisfiable);
            refused.Content.Headers.ContentRange = new ContentRangeHeaderValue(length);
            return refused;
        }
        file.Position = from;
        var response = new HttpResponseMessage(part is null ? HttpStatusCode.OK : HttpStatusCode.PartialContent)
        {
            Content = new StreamContent(new FileSection(file, to - from + 1), 128 * 1024)
            {
                Headers = { ContentLength = to - from + 1, ContentType = new MediaTypeHeaderValue("application/octet-stream") },
            },
        };
        response.Headers.AcceptRanges.Add("bytes");
        if (part is not null) response.Content.Headers.ContentRange = new ContentRangeHeaderValue(from, to, length);
        return response;
    }

    /// <summary>A part of a file. Reads synchronously even if asked not to: a cached file is read faster than threads are switched.</summary>
    sealed class FileSection(Stream file, long length) : ForwardOnlyStream(file)
    {
        long _remaining = length;

        public override int Read(Span<byte> buffer)
        {
            var read = Source.Read(buffer[..(int)Math.Min(buffer.Length, _remaining)]);
            _remaining -= read;
            return read;
        }

        public override ValueTask<int> ReadAsync(Memory<byte> buffer, CancellationToken cancellationToken = default) =>
            new(Read(buffer.Span));
    }
}
