namespace Kestrune;

/// <summary>
/// The exchanges of one call, for error messages. Bodies and form values stay out: messages end up in logs and popups.
/// </summary>
public sealed class WebRequestTracker
{
    const string NoTrack = "Last Track is Empty ";
    readonly List<(Request Request, Response Response)> _tracks = [];

    public void Track(Request request, Response response) => _tracks.Add((request, response));

    public void ClearAllTracks() => _tracks.Clear();

    public string ToStringLastTrack() => _tracks is [.., var (request, response)]
        ? $"Last Track Request: {request.ToStringSummary()} Response: {response.ToStringSummary()}"
        : NoTrack;

    public string ToStringLastTrackSummary() => _tracks is [.., var (request, response)]
        ? $"Last Track Summary Request: {request.ToStringSummary()} Response: {response.ToStringSummary()}"
        : NoTrack;

    public sealed record Request(string Url, string Method, string Headers)
    {
        public string ToStringSummary() => $"Url: {Url} Method: {Method}";
        public override string ToString() => $"{ToStringSummary()} Headers: {Headers}";
    }

    /// <param name="Text">Says how large the body was.</param>
    public sealed record Response(string Headers, string Text, string? Error, long StatusCode)
    {
        public string ToStringSummary() => $"StatusCode: {StatusCode} Text: {Text} Error: {Error}";
        public override string ToString() => $"{ToStringSummary()} Headers: {Headers}";
    }
}
