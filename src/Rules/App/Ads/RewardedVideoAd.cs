using Shared.Audio;

namespace Ostra;

/// <summary>
/// Films that players may watch for a reward. The only way to them: it knows whether one was seen, and tells the player when not.
/// </summary>
public static class RewardedVideoAd
{
    const string AdUnitId = "Movie/Reward";

    static RewardedVideoAdClient _client = null!;
    static IRewardedAdService? _service;
    static ILoadingScreen _loadingScreen = null!;
    static IAdClientExceptionHandler? _exceptionHandler;
    static bool _isInitialized, _isShowing, _isRewarded, _isFinished;

    public static void Setup(IRewardedAdService service, ILoadingScreen loadingScreen, IAdClientExceptionHandler exceptionHandler)
    {
        _service = service;
        _client = new(service, AdUnitId);
        _loadingScreen = loadingScreen;
        _exceptionHandler = exceptionHandler;
        _isInitialized = false;
        _isShowing = false;
    }

    /// <summary>Whether what is known of the player may be sold, or used for more than to show the film.</summary>
    public static void AllowDataUse(bool isAllowed)
    {
        if (_service is null) return;
        _service.SetDoNotSell(!isAllowed);
        DataProcessingOptions.Apply(_service, limited: !isAllowed, country: 0, state: 0);
    }

    public static async Task InitializeAsync(CancellationToken cancellation)
    {
        if (_isInitialized || _service is null) return;
        await _service.StartAsync(cancellation);
        // Nobody sees a film without having asked for it.
        _service.GiveConsent();
        _client.Initialize((int)CommonConstants.GetFloat("ad_reward_max_retry_count"),
            (int)CommonConstants.GetFloat("ad_reward_retry_interval_milliseconds"));
        _isInitialized = true;
    }

    /// <returns>Whether one was watched for its reward. Otherwise the player has been told why not.</returns>
    public static async Task<bool> TryShowAsync(CancellationToken cancellation)
    {
        // One film pays one reward.
        if (_isShowing) return false;
        _isShowing = true;
        try
        {
            await ShowAsync(cancellation);
            return true;
        }
        catch (Exception failure)
        {
            if (_exceptionHandler is not null) await ExplainAsync(_exceptionHandler, failure, cancellation);
            return false;
        }
        finally
        {
            _isShowing = false;
        }
    }

    static async Task ExplainAsync(IAdClientExceptionHandler handler, Exception failure, CancellationToken cancellation)
    {
        try
        {
            await handler.HandleAsync(failure, cancellation);
        }
        catch (OperationCanceledException)
        {
            // Whoever wanted the film has gone.
        }
    }

    /// <exception cref="InvalidOperationException">There is no reward.</exception>
    static async Task ShowAsync(CancellationToken cancellation)
    {
        if (!_isInitialized) throw new InvalidOperationException("films can't be shown yet");
        await _loadingScreen.CoverAsync(async () =>
        {
            _isRewarded = false;
            _isFinished = false;
            await PlayAsync(cancellation);
            await WaitRewardResultAsync(cancellation);
        });
        if (!_isRewarded) throw new InvalidOperationException("the film was not watched to its end");
    }

    static async Task PlayAsync(CancellationToken cancellation)
    {
        try
        {
            await _client.Show(onShowStart: Mute, onRewarded: () => (_isRewarded, _isFinished) = (true, true), onFailed: Finish,
                onClosed: Finish);
            await Wait.Until(() => _isFinished, cancellation);
        }
        finally
        {
            _client.Hide();
            SetVolumes(OptionAPI.GetBgmVolume(), OptionAPI.GetSeVolume(), OptionAPI.GetVoiceVolume());
        }
    }

    static void Finish() => _isFinished = true;
    static void Mute() => SetVolumes(0, 0, 0);

    static void SetVolumes(float bgm, float se, float voice)
    {
        var mixer = AudioMixerOperator.Instance;
        mixer.ChangeMixerVolume(SoundCatalogue.Group.Bgm.Root, bgm);
        mixer.ChangeMixerVolume(SoundCatalogue.Group.Se.Root, se);
        mixer.ChangeMixerVolume(SoundCatalogue.Group.Voice.Root, voice);
    }

    /// <summary>The word that the film was seen may come after its end.</summary>
    static async Task WaitRewardResultAsync(CancellationToken cancellation)
    {
        var latest = Time.RealNow + CommonConstants.GetFloat("video_ad_result_timeout");
        await Wait.Until(() => _isRewarded || Time.RealNow >= latest, cancellation);
    }
}
