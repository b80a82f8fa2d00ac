namespace Kestrune;

/// <summary>One link of the chain that a request passes on its way to the backend, and its answer on the way back.</summary>
public interface IAsyncDecorator
{
    Task<ResponseContext> SendAsync(
        RequestContext context,
        CancellationToken cancellationToken,
        Func<RequestContext, CancellationToken, Task<ResponseContext>> next);
}
