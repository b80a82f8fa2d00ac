/*
 * Forwards both calls to its own ServerTimeReceiver, the class that InAppDateFeature also uses;
 * Initialize has to come first.
 */
namespace SharedOutGame.Tallis;

public sealed class ReceiveServerTimeFeature : IReceiveServerTimeFeature
{
    readonly ServerTimeReceiver _receiver = new();

    public void Initialize(IServerTimeAdapter adapter) => _receiver.Initialize(adapter);
    public Task ReceiveServerTime(CancellationToken cancellation) => _receiver.ReceiveServerTime(cancellation);
}
