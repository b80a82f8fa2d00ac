/*
 * Presents the reward of the day that was received just now. LoginBonusPopup calls Setup, Show,
 * OnTap and Hide in this order and awaits the last three, which keeps the popup open until the
 * tap.
 */
using System.Globalization;
using Shared.Audio;
using Shared.Extension;
using SharedOutGame.Common;

namespace SharedOutGame.LoginBonus;

/// <summary>Shows today's reward until the player taps.</summary>
public class LoginBonusRewardPopup : BasePopup
{
    protected Button _tapInput = null!;
    protected Image _rewardThumbnail = null!;
    protected Text _amountView = null!, _explanationView = null!;

    /// <summary>
    /// The placeholders are name, amount and unit; an override has to keep these numbers.
    /// </summary>
    protected virtual string Explanation => "{0}を{1}{2}\n獲得しました";

    public virtual void Setup(ILoginBonusEventHandler eventHandler, ILoginBonusResourceProvider resourceProvider, LoginBonusInfo loginBonus)
    {
        _tapInput.Clicked.Subscribe(_ => AudioMixerOperator.Instance.PlayOneShot(resourceProvider.TapSeGroup, resourceProvider.TapSePath,
            bindOnScene: false)).AddTo(this);
        // Throws if no day is marked IsGotNow, so the caller checks that first.
        var reward = loginBonus.Days.First(day => day.IsGotNow).Reward;
        _rewardThumbnail.Sprite = resourceProvider.GetRewardSprite(reward);
        // N0 groups the digits by the current culture: 1500 becomes x1,500 in English, while the
        // explanation shows 1500.
        _amountView.Value = $"x{reward.Amount:N0}";
        var (name, unit) = resourceProvider.GetRewardNameAndUnit(reward);
        _explanationView.Value = string.Format(CultureInfo.CurrentCulture, Explanation, name, reward.Amount, unit);
    }

    public virtual Task Show(CancellationToken cancellationToken) => _transition.PlayAsTask(ShowClip, cancellationToken);

    public virtual Task OnTap(CancellationToken cancellationToken) => _tapInput.Clicked.FirstAsync(cancellationToken);

    public virtual async Task Hide(CancellationToken cancellationToken)
    {
        await _transition.PlayAsTask(HideClip, cancellationToken);
        HideImmediately();
    }
}
