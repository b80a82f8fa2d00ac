using System.Globalization;
using Ostra.OutGame.Map;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Event.Idle;

/// <summary>Shows an ad, and pauses the ride meanwhile.</summary>
static class RideAd
{
    public static async Task<bool> TryShowAsync(CancellationToken cancellation)
    {
        EventBus.Instance.Publish(new IdleDrivePauseAction());
        try
        {
            return await RewardedVideoAd.TryShowAsync(cancellation);
        }
        finally
        {
            EventBus.Instance.Publish(new IdleDriveResumeAction());
        }
    }
}

/// <summary>Offers a boost time for watching an ad. A companion then finds ride points as well.</summary>
public sealed class BoostTimePopup : BasePopup
{
    CommonButton _rewardAdButton = null!, _skipMovieButton = null!, _backButton = null!;
    Text _currentCountText = null!, _maxCountText = null!, _attentionText = null!;
    MapGoldPassView _goldPassView = null!;
    readonly Subject<Unit> _onSuccessShowAd = new();

    public override IButtonInput YesButtonInput => _rewardAdButton;
    public override IButtonInput CloseButtonInput => _backButton;
    public Observable<Unit> OnSuccessShowAd => _onSuccessShowAd;

    public void Setup(int left, int limit)
    {
        _currentCountText.Value = $"{left}";
        _maxCountText.Value = $"{limit}";
        _attentionText.Value = IdleEventTexts.GetText("boost_time_attention");
        _goldPassView.Setup();
        EventBus.Instance.Publish(new RequestVipPassSetAction());
        foreach (var button in new[] { _rewardAdButton, _skipMovieButton })
        {
            button.Setup(SoundCatalogue.Se.Collect);
            button.SetInteractable(left > 0);
        }
        _rewardAdButton.WhenTapped(() => Node.Run(WatchAsync));
        _skipMovieButton.OnClickOnce.Subscribe(_ => Succeed()).AddTo(this);
        _backButton.Setup(SoundCatalogue.Se.Close);
        _backButton.OnClickOnce.Subscribe(_ => Hide()).AddTo(this);
        RewardAdButtons.Bind(_rewardAdButton, _skipMovieButton, this, isFree => _goldPassView.Node.Active = !isFree);
        Show();
    }

    async Task WatchAsync()
    {
        if (await RideAd.TryShowAsync(Node.Life)) Succeed();
    }

    void Succeed()
    {
        _onSuccessShowAd.OnNext(Unit.Default);
        Hide();
    }
}

/// <summary>
/// Shows the ride points that were earned while the player was away, and offers more for watching an ad. The earned ones are credited already.
/// </summary>
public sealed class DPGetPopup : ChoicePopup
{
    CommonButton _skipMovieButton = null!;
    Text _pointText = null!, _adRewardRateText = null!, _descriptionText = null!;

    /// <param name="isReceived">Whether the extra points have been received, too. Then nothing is offered.</param>
    /// <returns>Whether the player takes the extra.</returns>
    public async Task<bool> AskAsync(int points, float rate, bool isReceived)
    {
        var isTaken = false;
        _pointText.Value = $"{points:N0}pt";
        _adRewardRateText.Value = LocalizedText.Format("dp-get-popup-setup-ad-reward-rate-text", rate);
        _adRewardRateText.Node.Active = !isReceived;
        _descriptionText.Value = IdleEventTexts.GetText(isReceived ? "get_pool_point_cm_reward" : "await_pool_point_reward");
        _closeButton.Setup(string.Format(CultureInfo.InvariantCulture, SoundCatalogue.Se.IdleDrivePointGet, "02"));
        _closeButton.OnClickOnce.Subscribe(_ => Hide()).AddTo(this);
        if (isReceived) _yesButton.Node.Active = _skipMovieButton.Node.Active = false;
        else RewardAdButtons.Bind(_yesButton, _skipMovieButton, this);
        _yesButton.WhenTapped(() => Node.Run(async () =>
        {
            if (await RideAd.TryShowAsync(Node.Life)) Take();
        }));
        _skipMovieButton.OnClickOnce.Subscribe(_ => Take()).AddTo(this);
        var closed = OnClose.FirstAsync(Node.Life);
        Show();
        await closed;
        return isTaken;

        void Take()
        {
            isTaken = true;
            Hide();
        }
    }
}
