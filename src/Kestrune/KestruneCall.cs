namespace Kestrune;

/// <summary>
/// One call of <see cref="KestruneClient"/> with all its attempts. They share a request id, so that the
/// backend carries a repeated request out only once, and a record of the HTTP exchanges for error messages.
/// </summary>
public sealed class KestruneCall(KestruneClientConfig config, RequestIdentity? identity = null)
{
    string? _content;

    public KestruneClientConfig Config { get; } = config;
    public WebRequestTracker Tracker { get; } = new();
    public string? RequestId { get; private set; } = identity?.Id;

    /// <summary>Whether to only ask for the answer of an earlier request. If that wasn't carried out, the backend refuses.</summary>
    public bool IsRecall => identity is { IsRecall: true };

    /// <summary>
    /// Returns the request id. If the caller hasn't chosen one, the first attempt sets it: to the id of an
    /// earlier request with the same content that got no answer, or else to a new one.
    /// </summary>
    internal string GetRequestId(string content)
    {
        _content = content;
        return RequestId ??= UnansweredRequests.Take(content) ?? Guid.NewGuid().ToString("N");
    }

    /// <summary>Remembers the request id after a call that the backend may or may not have carried out.</summary>
    internal void RememberUnanswered()
    {
        // A caller that chose the request id keeps track of it itself.
        if (identity is null && _content is not null && RequestId is not null) UnansweredRequests.Put(_content, RequestId);
    }
}
