/*
 * Frames one exchange with an endpoint: SendAsync checks the policy, has the derived class fill a
 * form, passes the request down the chain and turns the JSON answer into Response. The check does
 * nothing unless a derived class overrides it. DomainModel.Post sets Call before sending and takes
 * Response afterwards.
 */
using System.Text.Json.Nodes;

namespace Kestrune;

/// <summary>The decorator for one endpoint, first in the chain: fills the form and reads the answer.</summary>
public abstract class DomainDecorator<TRequest, TResponse>(TRequest request, Encryptor encryptor) : IAsyncDecorator
{
    TResponse? _response;

    protected TRequest Request { get; } = request;

    /// <summary>The call that this attempt belongs to.</summary>
    internal KestruneCall? Call { get; set; }

    public TResponse Response
    {
        get => _response ?? throw new InvalidOperationException("no answer has been read yet");
        set => _response = value;
    }

    public async Task<ResponseContext> SendAsync(
        RequestContext context, CancellationToken cancellationToken, Func<RequestContext, CancellationToken, Task<ResponseContext>> next)
    {
        ThrowIfInvalidPolicy();
        var form = new RequestForm(context.RequestHeaders, encryptor);
        Fill(form);
        // Has to follow Fill, because the key joins the path and the filled form's content.
        context.RequestId = Call?.GetRequestId(context.Path + '\n' + form.Content);
        context.IsRecall = Call is { IsRecall: true };
        var response = await next(context, cancellationToken);
        // Reached only if next did not throw, so a failed send leaves Response unset or as it was.
        Response = Read(new Answer(response.GetResponseAs<JsonObject>(), encryptor));
        return response;
    }

    protected virtual void ThrowIfInvalidPolicy()
    {
    }

    protected abstract void Fill(RequestForm form);

    protected abstract TResponse Read(Answer answer);
}
