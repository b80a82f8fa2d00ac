/*
 * Runs the calendar popup from opening to closing. Setup has to come first: it fills the view and
 * stores the provider and event handler that ShowStaging and its helpers use. ShowStaging then
 * awaits each stage in turn, so no stage starts before the previous one has ended. Pictures, term
 * text, staging sound and reward popup go through virtual methods, which a subclass can replace
 * one by one.
 */
using System.Globalization;
using Shared.Audio;
using Shared.Extension;
using SharedOutGame.Common;

namespace SharedOutGame.LoginBonus;

/// <summary>The calendar of one login bonus: today gets its stamp, the reward is shown, then the next day is highlighted.</summary>
public class LoginBonusPopup : BasePopup
{
    protected LoginBonusController _controller = null!;
    protected Button _tapInput = null!;
    protected Text _termTextView = null!;
    protected Node _termView = null!;
    protected Image _mainVisualView = null!, _bgView = null!;
    protected Image? _titleView;
    ILoginBonusEventHandler _eventHandler = null!;
    protected ILoginBonusResourceProvider _resourceProvider = null!;

    protected static AudioMixerOperator Audio => AudioMixerOperator.Instance;

    public virtual void Setup(ILoginBonusEventHandler eventHandler, ILoginBonusResourceProvider resourceProvider, LoginBonusInfo loginBonus)
    {
        _eventHandler = eventHandler;
        _resourceProvider = resourceProvider;
        _controller.Setup(loginBonus.Days, resourceProvider);
        // The handler gets a copy of the bonus whose Days holds the pressed day alone; the bonus
        // on show keeps its full list.
        _controller.OnSelectByLongTap.Subscribe(cell => eventHandler.RequestDetail(loginBonus with { Days = [cell.Data] })).AddTo(this);
        _tapInput.Clicked.Subscribe(_ => Audio.PlayOneShot(resourceProvider.TapSeGroup, resourceProvider.TapSePath, bindOnScene: false))
            .AddTo(this);
        ShowPictures(loginBonus);
        _termView.Active = loginBonus.ValidTerm;
        _termTextView.Value = TermOf(loginBonus);
    }

    /// <summary>Shows everything and ends when the popup has closed. One tap skips the animations before the reward.</summary>
    public virtual async Task ShowStaging(LoginBonusInfo loginBonus, CancellationToken cancellationToken)
    {
        // Opening and stamp share this token, so a tap during the opening skips the stamp as well.
        // Both usings end before the reward, so later taps cancel nothing.
        using (var skip = CancellationTokenSource.CreateLinkedTokenSource(cancellationToken))
        using (_tapInput.Clicked.Take(1).Subscribe(_ => skip.Cancel()))
        {
            await EndWhenSkipped(_transition.PlayAsTask(ShowClip, skip.Token), () => _transition.PlayEndFrame(ShowClip, cancellationToken));
            // Comes after the opening, whether that was played or skipped.
            PlayStagingSound();
            if (_controller.FetchCurrentRewardCellView() is { } today)
                await EndWhenSkipped(today.PlayGetAnimation(skip.Token), () => today.PlayGetAnimationEndFrame(cancellationToken));
        }
        // The reward popup looks for the received day with First, which throws if there is none,
        // hence this check.
        if (loginBonus.Days.Any(day => day.IsGotNow)) await ShowRewardAsync(loginBonus, cancellationToken);
        // After the last day, the next one would be day 1 of another round: nothing is highlighted then.
        if (_controller.FetchNextRewardCellView() is { RewardData.Number: > 1 } next)
        {
            next.ShowNextFrameAnimation();
            // A new tap is needed here to close. Without a highlighted day the popup closes
            // without waiting.
            await _tapInput.Clicked.FirstAsync(cancellationToken);
        }
        await _transition.PlayAsTask(HideClip, cancellationToken);
        Audio.Stop(_resourceProvider.LoginBonusSeGroup);
        HideImmediately();

        // Plays the ending only if the tap cancelled the motion. If the caller cancelled or the
        // node is gone, the filter doesn't match and the exception leaves ShowStaging. The ending
        // takes the caller's token, because the skip token is already cancelled.
        async Task EndWhenSkipped(Task motion, Func<Task> end)
        {
            try
            {
                await motion;
            }
            catch (OperationCanceledException) when (!cancellationToken.IsCancellationRequested && Node.IsAlive())
            {
                await end();
            }
        }
    }

    protected virtual void ShowPictures(LoginBonusInfo loginBonus)
    {
        _mainVisualView.Sprite = _resourceProvider.GetMainVisualSprite(loginBonus);
        if (_titleView is not null) _titleView.Sprite = _resourceProvider.GetTitleSprite(loginBonus);
        _bgView.Sprite = _resourceProvider.GetBackgroundSprite(loginBonus);
    }

    /// <summary>
    /// In a date format, / and : stand for the culture's own separators; the invariant culture
    /// keeps them as written here.
    /// </summary>
    protected virtual string TermOf(LoginBonusInfo loginBonus) =>
        string.Format(CultureInfo.InvariantCulture, "{0:yyyy/MM/dd HH:mm} ~ {1:yyyy/MM/dd HH:mm}", loginBonus.StartDate, loginBonus.EndDate);

    protected virtual void PlayStagingSound() =>
        Audio.PlayOneShot(_resourceProvider.LoginBonusSeGroup, _resourceProvider.LoginBonusSePath, bindOnScene: false);

    protected virtual LoginBonusRewardPopup ProvideRewardPopup() => _resourceProvider.ProvideRewardPopup<LoginBonusRewardPopup>();

    async Task ShowRewardAsync(LoginBonusInfo loginBonus, CancellationToken cancellationToken)
    {
        var reward = ProvideRewardPopup();
        reward.Setup(_eventHandler, _resourceProvider, loginBonus);
        await reward.Show(cancellationToken);
        await reward.OnTap(cancellationToken);
        await reward.Hide(cancellationToken);
    }
}
