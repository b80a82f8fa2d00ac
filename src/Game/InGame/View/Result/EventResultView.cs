using System.Globalization;
using Shared.Audio;

namespace Ostra.InGame.View;

/// <summary>
/// The result of an event's stage, in two steps: first the score and the event's points; then,
/// when the player goes on, experience and rewards. A tap skips the animations of either.
/// </summary>
public abstract class EventResultView : StageResultView
{
    const string HideState = "Hide";

    [States("Show", "Hide")]
    ClipPlayer _pointAreaAnimation = null!;
    [States("Show")]
    ClipPlayer _pointAfterAnimation = null!, _pointNextButtonAnimation = null!;
    float _showRewardsDelay = .5f, _showCharaAreaDelay = .5f, _showRewardAreaButtonDelay = 1;
    protected Text _totalGetPointText = null!, _beforePointText = null!, _afterPointText = null!, _bossLevelText = null!;
    Node _bossLevelObject = null!;
    CommonTextButton _nextPointButton = null!;
    CommonButton _skipPointButton = null!, _skipRewardsButton = null!;

    readonly CancellationTokenSource _pointSkip = new(), _rewardSkip = new();

    protected void Fill(IdleEventResultDto result, InGameTapEffectView tapEffect, string title, string bossLevel, string texts)
    {
        Fill(tapEffect, result.Score, result.ClearRank);
        _titleText.Value = title;
        _bossLevelText.Value = bossLevel;
        _stageLevelText.Node.Active = false;
        _bossLevelObject.Active = _stageTypeTextBoss.Active;
        ShowPoints(result.PointsGained, result.PointsBefore, result.PointsAfter);

        _nextPointButton.Setup("", SoundCatalogue.Se.Collect);
        _nextPointButton.OnClickOnce.Subscribe(_ => Node.Run(PlayRewardPhaseAsync)).AddTo(this);
        _nextButton.Setup("", SoundCatalogue.Se.Collect);
        _nextButton.OnClickOnce.Subscribe(_ => GoToNext()).AddTo(this);
        _retryButton.Setup("", SoundCatalogue.Se.Collect);
        new StageRetry(this, Session.Setup, texts).Bind(_retryButton);
        BindSkip(_skipPointButton, _pointSkip);
        BindSkip(_skipRewardsButton, _rewardSkip);
        foreach (var area in new[] { _playerLevelAnimation, _charaAreaAnimation, _rewardAreaAnimation }) area.Node.Active = false;
        _skipRewardsButton.Node.Active = false;
    }

    void BindSkip(CommonButton button, CancellationTokenSource phase)
    {
        button.SetSeEnabled(false);
        button.OnClickOnce.Subscribe(_ =>
        {
            PlayCollect();
            button.Node.Active = false;
            phase.Cancel();
        }).AddTo(this);
    }

    protected virtual void ShowPoints(int gained, long before, long after)
    {
        _totalGetPointText.Value = Gain(gained);
        _beforePointText.Value = Total(before);
        _afterPointText.Value = Total(after);
    }

    protected static string Gain(double amount) => amount.ToString("+#,0", CultureInfo.CurrentCulture);
    /// <summary>Formats a total. Null stands for one that only the backend knows.</summary>
    public static string Total(long? amount) => amount?.ToString("N0", CultureInfo.CurrentCulture) ?? "-";

    protected override void OnDestroy()
    {
        _pointSkip.Dispose();
        _rewardSkip.Dispose();
        base.OnDestroy();
    }

    /// <summary>Completes when the points have been shown. The second step waits for the player.</summary>
    public virtual async Task Show()
    {
        BeginShow();
        try
        {
            await PlayPointSequenceAsync(_pointSkip.Token);
        }
        catch (OperationCanceledException) when (this.IsAlive())
        {
            if (_parentAnimation[ShowState] is { } entrance) entrance.Progress = 1;
            ShowRankAndScoreAtOnce();
            foreach (var area in new[] { _pointAreaAnimation, _pointAfterAnimation, _pointNextButtonAnimation }) area.PlayIfNew(ShowState);
        }
    }

    async Task PlayPointSequenceAsync(CancellationToken skip)
    {
        await _parentAnimation.PlayAsTask(ShowState, skip);
        await ShowRankAndScore(skip);
        foreach (var area in new[] { _pointAreaAnimation, _pointAfterAnimation, _pointNextButtonAnimation })
            await area.PlayAsTask(ShowState, skip);
        _skipPointButton.Node.Active = false;
    }

    async Task PlayRewardPhaseAsync()
    {
        _nextPointButton.Node.Active = false;
        _skipRewardsButton.Node.Active = true;
        try
        {
            await PlayRewardSequenceAsync(_rewardSkip.Token);
            _skipRewardsButton.Node.Active = false;
        }
        catch (OperationCanceledException) when (this.IsAlive())
        {
            SkipRewardSequence();
        }
        await _bankView.Show();
    }

    async Task PlayRewardSequenceAsync(CancellationToken skip)
    {
        await Task.WhenAll(_scoreAreaAnimation.PlayAsTask(HideState, skip), _pointAreaAnimation.PlayAsTask(HideState, skip));
        await Wait.Seconds(_showRewardsDelay, skip);
        await ShowAreaAsync(_playerLevelAnimation);
        _playerLevelGaugeView.ShowGaugeAnimation();
        await Wait.Seconds(_showCharaAreaDelay, skip);
        await ShowAreaAsync(_charaAreaAnimation);
        foreach (var character in _characterViews) character.UpdateExp();
        await ShowAreaAsync(_rewardAreaAnimation);
        await _rewardListView.Show(skip);
        await Task.WhenAll(_ostraCoinView.Show(skip), ShowRewardButtonsAsync());

        Task ShowAreaAsync(ClipPlayer area)
        {
            area.Node.Active = true;
            return area.PlayAsTask(ShowState, skip);
        }

        async Task ShowRewardButtonsAsync()
        {
            await Wait.Seconds(_showRewardAreaButtonDelay, skip);
            await _rewardAreaButtonsAnimation.PlayAsTask(ShowState, skip);
        }
    }

    void SkipRewardSequence()
    {
        _scoreAreaAnimation.PlayIfNew(HideState);
        _pointAreaAnimation.PlayIfNew(HideState);
        foreach (var area in new[] { _playerLevelAnimation, _charaAreaAnimation, _rewardAreaAnimation, _rewardAreaButtonsAnimation })
        {
            area.Node.Active = true;
            area.PlayIfNew(ShowState);
        }
        _playerLevelGaugeView.Skip();
        foreach (var character in _characterViews) character.Skip();
        _rewardListView.Skip();
        _ostraCoinView.Skip();
    }
}
