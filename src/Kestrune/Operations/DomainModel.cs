namespace Kestrune;

/// <summary>Puts an endpoint's chain together and posts to its path.</summary>
public abstract class DomainModel(KestruneCall call)
{
    protected Encryptor Encryptor { get; } = new(call.Config.IvLength, call.Config.ServerKey);
    protected KestruneCall Call { get; } = call;

    protected async Task<TResponse> Post<TRequest, TResponse>(
        string path, DomainDecorator<TRequest, TResponse> decorator, CancellationToken cancellationToken)
    {
        var config = Call.Config;
        var tracker = Call.Tracker;
        decorator.Call = Call;
        // The logger stands outside the validator, so it also sees what the validator refuses.
        var client = new NetworkClient(
            config.Http, config.DomainPath, config.Timeout, null, config.Logger, tracker,
            decorator, new LoggingDecorator(config.Logger), new ResponseValidator(config.Logger, Encryptor, tracker));
        await client.PostAsync(path, null, cancellationToken);
        return decorator.Response;
    }
}
