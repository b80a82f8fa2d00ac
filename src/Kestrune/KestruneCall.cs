namespace Kestrune;

/// <summary>
/// One call of the facade with all its attempts. They share a request id, by which the backend recognises a repeated
/// request and books it once, and a record of the exchanges for error messages.
/// </summary>
public sealed class KestruneCall(KestruneClientConfig config, RequestIdentity? identity = null)
{
    string? _content;

    public KestruneClientConfig Config { get; } = config;
    public WebRequestTracker Tracker { get; } = new();
    public string? RequestId { get; private set; } = identity?.Id;

    /// <summary>Only asks whether the request was carried out.</summary>
    public bool IsRecall => identity is { IsRecall: true };

    /// <summary>Chooses the request id once the first attempt knows what it sends.</summary>
    internal string Identify(string content)
    {
        _content = content;
        return RequestId ??= UnsettledRequests.Take(content) ?? Guid.NewGuid().ToString("N");
    }

    /// <summary>The call ended and nobody knows whether the backend has carried it out.</summary>
    internal void LeaveUnsettled()
    {
        // Whoever names a request keeps the name.
        if (identity is null && _content is not null && RequestId is not null) UnsettledRequests.Put(_content, RequestId);
    }
}
