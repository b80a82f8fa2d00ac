namespace SharedOutGame.Tallis;

/// <summary>Fetches the server's time and hands it to the game.</summary>
public sealed class ServerTimeReceiver
{
    IServerTimeAdapter _adapter = null!;
    ServerTimeApiClient _client = null!;

    public void Initialize(IServerTimeAdapter adapter)
    {
        var gate = TallisClient.Instance.Settings;
        _adapter = adapter;
        _client = new(adapter.ServerTimeApiSettings, gate, gate.Logger, adapter);
    }

    public async Task<ServerTimeApiResult> FetchServerTimeApiResult(CancellationToken cancellation)
    {
        try
        {
            return await _client.FetchAsync(cancellation);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            throw new ReceiveServerTimeException("NTP取得に失敗 (no server time)", failure, _adapter, ReceiveServerTimeFailReason.FalFetchNTP);
        }
    }

    public void HandOver(DateTime serverTime)
    {
        try
        {
            _adapter.ReceiveServerTime(serverTime);
        }
        catch (Exception failure)
        {
            throw new ReceiveServerTimeException(
                $"ReceiveServerTimeに失敗 serverTime : {serverTime} (the game refused it)", failure, _adapter,
                ReceiveServerTimeFailReason.FailReceiveServerTime);
        }
    }

    public async Task<DateTime> ReceiveServerTime(CancellationToken cancellation)
    {
        var serverTime = (await FetchServerTimeApiResult(cancellation)).ServerTime;
        HandOver(serverTime);
        return serverTime;
    }
}
