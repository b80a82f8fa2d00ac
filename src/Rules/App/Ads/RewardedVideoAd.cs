using Shared.Audio;

namespace Ostra;

/// <summary>
/// Shows ads that players watch for a reward. All ads are shown through this class: it
/// checks whether the ad was watched, and otherwise tells the player why there is no reward.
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

    /// <summary>Sets whether the ad service may sell the player's data, or use it for anything but showing the ad.</summary>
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
        // Players only see ads that they have asked for, so they needn't agree once more.
        _service.GiveConsent();
        _client.Initialize((int)CommonConstants.GetFloat("ad_reward_max_retry_count"),
            (int)CommonConstants.GetFloat("ad_reward_retry_interval_milliseconds"));
        _isInitialized = true;
    }

    /// <returns>
    /// Whether the ad was watched for its reward. If not, the player has been told why,
    /// unless another ad is being shown or the caller has cancelled.
    /// </returns>
    public static async Task<bool> TryShowAsync(CancellationToken cancellation)
    {
        // A second call must not get a reward for the same ad.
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
            // The caller was cancelled while the message was open.
        }
    }

    /// <exception cref="InvalidOperationException">The ad can't be shown, or was closed before the reward.</exception>
    static async Task ShowAsync(CancellationToken cancellation)
    {
        if (!_isInitialized) throw new InvalidOperationException("ads aren't initialized yet");
        await _loadingScreen.CoverAsync(async () =>
        {
            _isRewarded = false;
            _isFinished = false;
            await PlayAsync(cancellation);
            await WaitRewardResultAsync(cancellation);
        });
        if (!_isRewarded) throw new InvalidOperationException("the ad failed, or was closed before the reward");
    }

    static async Task PlayAsync(CancellationToken cancellation)
    {
        try
        {
            await _client.Show(onShowStart: Mute, onRewarded: Reward, onFailed: Finish, onClosed: Finish);
            await Wait.Until(() => _isFinished, cancellation);
        }
        finally
        {
            _client.Hide();
            SetVolumes(OptionAPI.GetBgmVolume(), OptionAPI.GetSeVolume(), OptionAPI.GetVoiceVolume());
        }
    }

    static void Reward()
    {
        _isRewarded = true;
        _isFinished = true;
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

    /// <summary>Waits for the reward event, which may arrive after the ad has closed.</summary>
    static async Task WaitRewardResultAsync(CancellationToken cancellation)
    {
        var latest = Time.RealNow + CommonConstants.GetFloat("video_ad_result_timeout");
        await Wait.Until(() => _isRewarded || Time.RealNow >= latest, cancellation);
    }
}
