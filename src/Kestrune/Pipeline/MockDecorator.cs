/*
 * Ends the chain early for paths found in the dictionary, so the links after this one don't run;
 * other requests pass on unchanged.
 */
namespace Kestrune;

/// <summary>Answers chosen paths with canned values, without any network.</summary>
public sealed class MockDecorator(IReadOnlyDictionary<string, object> mock) : IAsyncDecorator
{
    /// <summary>
    /// The lookup uses the path without its base. GetResponseAs casts a canned value instead of
    /// parsing it, so the value must already have the type its readers ask for.
    /// </summary>
    public Task<ResponseContext> SendAsync(
        RequestContext context, CancellationToken cancellationToken, Func<RequestContext, CancellationToken, Task<ResponseContext>> next) =>
        mock.TryGetValue(context.Path, out var value)
            ? Task.FromResult(new ResponseContext(value))
            : next(context, cancellationToken);
}
