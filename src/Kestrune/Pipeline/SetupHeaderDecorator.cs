/*
 * Writes its fields into the context before passing it on; assigning by key replaces a field of
 * the same name, so a repeated pass adds no duplicates.
 */
namespace Kestrune;

/// <summary>Adds fixed fields to every request that passes.</summary>
public sealed class SetupHeaderDecorator(IReadOnlyDictionary<string, string> requestHeaders) : IAsyncDecorator
{
    /// <summary>
    /// A copy, so later changes to the caller's dictionary don't reach requests.
    /// </summary>
    readonly Dictionary<string, string> _requestHeaders = new(requestHeaders);

    public Task<ResponseContext> SendAsync(
        RequestContext context, CancellationToken cancellationToken, Func<RequestContext, CancellationToken, Task<ResponseContext>> next)
    {
        foreach (var (key, value) in _requestHeaders) context.RequestHeaders[key] = value;
        return next(context, cancellationToken);
    }
}
