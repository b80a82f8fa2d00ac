/*
 * Passes the ad service's events on to the callbacks of the latest Show. Initialize must run
 * first, and only once, since it subscribes to the events, sets the retry limits and starts
 * loading. A closed or undisplayable ad loads the next one at once, a failed load only after a
 * pause.
 */
using Shared.Utility;

namespace Ostra;

/// <summary>Keeps an ad loaded, so that the next one starts at once. If loading fails, it tries again later.</summary>
public sealed class RewardedVideoAdClient(IRewardedAdService service, string adUnitId)
{
    // The pause doubles with every failure, up to about a minute.
    const int MaxDelayDoublings = 6;

    readonly OneShotTimer _reload = new();
    int _maxRetryCount, _retryIntervalMilliseconds, _loadAttempt;
    Action? _onRewarded, _onFailed, _onClosed;

    public void Initialize(int maxRetryCount, int retryIntervalMilliseconds)
    {
        _maxRetryCount = maxRetryCount;
        _retryIntervalMilliseconds = retryIntervalMilliseconds;
        service.Loaded.Subscribe(_ => _loadAttempt = 0);
        service.LoadFailed.Subscribe(_ =>
        {
            _loadAttempt++;
            // The count is already raised, so the first failure waits 2 seconds, the second 4, and
            // the sixth and later ones 64.
            _reload.Start(1 << Math.Min(MaxDelayDoublings, _loadAttempt), Load);
            Fail();
        });
        service.DisplayFailed.Subscribe(_ =>
        {
            Fail();
            Load();
        });
        service.Rewarded.Subscribe(_ => _onRewarded?.Invoke());
        service.Hidden.Subscribe(_ =>
        {
            _onClosed?.Invoke();
            Load();
        });
        Load();
    }

    public void Load() => service.Load(adUnitId);
    public bool IsReady() => service.IsReady(adUnitId);

    /// <param name="onFailed">Called if no ad can be loaded or shown.</param>
    public async Task Show(Action onShowStart, Action onRewarded, Action onFailed, Action onClosed)
    {
        // Stored before the wait, so that a load failure during it reaches the caller.
        _onRewarded = onRewarded;
        _onFailed = onFailed;
        _onClosed = onClosed;
        if (!await WaitUntilReadyAsync())
        {
            Fail();
            return;
        }
        onShowStart();
        service.Show(adUnitId);
    }

    public void Hide() => service.Hide();

    public async Task<bool> WaitUntilReadyAsync()
    {
        // A limit of 3 gives three checks with two pauses; 0 gives false without a check.
        for (var attempt = 1; attempt <= _maxRetryCount; attempt++)
        {
            if (IsReady()) return true;
            if (attempt < _maxRetryCount) await Wait.RealSeconds(_retryIntervalMilliseconds / 1000f);
        }
        return false;
    }

    void Fail()
    {
        // Cleared before the call, so that one Show reports failure at most once.
        var tell = _onFailed;
        _onFailed = null;
        tell?.Invoke();
    }
}
