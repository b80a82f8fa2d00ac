using System.Globalization;
using SharedOutGame.Common;

namespace SharedOutGame.Tallis;

/// <summary>Looks for a reason to stop the player: maintenance, an update, a new day, a ban. The first one found is the answer.</summary>
public sealed class ValidateInterruptionFeature(IOutGameLogger? logger) : IValidateInterruptionFeature
{
    readonly BanUserValidator _banUser = new(logger);
    IValidateInterruptionAdapter _adapter = null!;
    ServerTimeApiClient _client = null!;
    TallisSettings _settings = null!;

    public void Initialize(IValidateInterruptionAdapter adapter)
    {
        _settings = TallisClient.Instance.Settings;
        _adapter = adapter;
        _client = new(adapter.ServerTimeApiSettings, _settings, logger, adapter);
    }

    public async Task<IInterruptionResult> ValidateInterruptionApplication(CancellationToken cancellation)
    {
        var answer = await FetchAsync(cancellation);
        Guard(() => _adapter.ReceiveServerTime(answer.ServerTime),
            $"ReceiveServerTimeに失敗 serverTime : {answer.ServerTime} (the game refused it)",
            ValidateInterruptionApplicationFailReason.FailReceiveServerTime);
        logger?.Info($"[Tallis] ValidateInterruptionApplication NTP result ServerTime: {answer.ServerTime}, MaintenanceType:{answer.MaintenanceType}");
        if (answer.MaintenanceType != MaintenanceType.None)
            return new MaintenanceInterruption(answer.MaintenanceType, answer.MaintenanceWording);

        var (current, required) = ReadVersions();
        logger?.Info($"[Tallis] ValidateInterruptionApplication version validate NeedUpdateAppVersion : {required}, currentVersion: {current}");
        if (required > current) return new UpdateRequiredInterruption(current);

        var (next, now) = ReadDates();
        var format = _adapter.DateFormat;
        logger?.Info("[Tallis] ValidateInterruptionApplication date validate NextDateUpdateAt : "
            + $"{next.ToString(format, CultureInfo.InvariantCulture)}, Now: {now.ToString(format, CultureInfo.InvariantCulture)}");
        // If the clock was ahead until now, the game still shows the events of a later day.
        if (next <= now || next > now.AddDays(2)) return new DateChangedInterruption();

        var id = _adapter.UserId;
        logger?.Info("[Tallis] ValidateInterruptionApplication BanUserValidate targetId : " + id);
        return _banUser.Validate(id, _adapter.BanListSources) ? new BannedInterruption(id) : NoInterruption.Instance;
    }

    async Task<ServerTimeApiResult> FetchAsync(CancellationToken cancellation)
    {
        try
        {
            return await _client.FetchAsync(cancellation);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            throw new ValidateInterruptionApplicationException("NTP取得に失敗 (no server time)", failure, _adapter,
                ValidateInterruptionApplicationFailReason.FalFetchNTP);
        }
    }

    (AppVersion Current, AppVersion Required) ReadVersions()
    {
        var current = Guard(() => AppVersion.Parse(_settings.ApplicationVersion),
            $"バージョン取得に失敗 Application Version : {_settings.ApplicationVersion} (not a version)",
            ValidateInterruptionApplicationFailReason.FailGetApplicationVersion);
        var required = Guard(() => _adapter.RequiredAppVersion,
            "バージョン取得に失敗 NeedUpdateAppVersion (the game didn't tell it)",
            ValidateInterruptionApplicationFailReason.FailGetNeedUpdateVersion);
        return (current, required);
    }

    (DateTime Next, DateTime Now) ReadDates()
    {
        var next = Guard(() => _adapter.NextDateUpdateAt,
            "日付取得に失敗 NextDateUpdateAt (the game didn't tell it)",
            ValidateInterruptionApplicationFailReason.FailGetNextDateUpdateAt);
        var now = Guard(() => _adapter.Now,
            "日付取得に失敗 Now (the game didn't tell it)",
            ValidateInterruptionApplicationFailReason.FailGetNow);
        return (next, now);
    }

    void Guard(Action step, string message, ValidateInterruptionApplicationFailReason reason) => Guard(() =>
    {
        step();
        return true;
    }, message, reason);

    T Guard<T>(Func<T> step, string message, ValidateInterruptionApplicationFailReason reason)
    {
        try
        {
            return step();
        }
        catch (Exception failure)
        {
            throw new ValidateInterruptionApplicationException(message, failure, _adapter, reason);
        }
    }
}
