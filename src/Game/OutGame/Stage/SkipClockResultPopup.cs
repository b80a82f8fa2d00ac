using Ostra.InGame.View;
using Ostra.Stores;

namespace Ostra.OutGame.Stage;

/// <summary>Shows what skipped games have brought: experience, items and ostra, one after the other. A tap shows all at once.</summary>
public sealed class SkipClockResultPopup : ClosePopup
{
    const float StepSeconds = 1;

    LevelGaugeView _playerLevelGaugeView = null!;
    ResultRewardListView _rewardListView = null!;
    Node _getCoinObj = null!, _evenScoreDetailObj = null!;
    ResultOstraCoinView _coinView = null!;
    Text _getPointText = null!, _beforePointText = null!, _afterPointText = null!;
    Image _getPointImg = null!, _afterPointtImg = null!;
    [States("Show")]
    ClipPlayer _pointAfterAnimation = null!;
    CommonButton _skipButton = null!;
    readonly CancellationTokenSource _skip = new();

    public void Setup(SkipClockResultDto result)
    {
        var level = result.Level;
        var exp = result.Exp;
        _playerLevelGaugeView.Node.Active = result.UserExp > 0;
        _playerLevelGaugeView.OnStartLevelUpLoopAnim = Observable.Interval(TimeSpan.FromSeconds(1));
        var levels = StageSkipStore.GetLevelsPassed(level, exp + result.UserExp);
        var canGain = levels.Count > 1;
        _playerLevelGaugeView.Setup(level, exp, canGain ? exp + result.UserExp : exp, UserLevelMasterAPI.GetLevelCap(), canGain ? levels : []);
        ShowPoints(result);
        _rewardListView.Setup(result.Rewards);
        var coins = result.Rewards.Where(reward => reward.ItemDto.Type == ItemType.OstraCoin).Sum(reward => reward.ItemDto.Amount);
        _getCoinObj.Active = coins > 0;
        // The player has these coins already, so the animation starts with the amount before.
        _coinView.Setup(StatusAPI.GetOstraCoin() - coins, StatusAPI.GetOstraCoin());
        _skipButton.OnClickOnce.Subscribe(_ => _skip.Cancel()).AddTo(this);
        Setup(useDefaultButtonSE: true);
        Node.Run(PlayAsync);
    }

    void ShowPoints(SkipClockResultDto result)
    {
        var kind = StageKind.Of(result.StageType).Event;
        _evenScoreDetailObj.Active = kind != EventKind.None;
        _getPointText.Value = $"+{result.PointsGained:N0}";
        _beforePointText.Value = $"{result.PointsBefore:N0}";
        _afterPointText.Value = $"{result.PointsAfter:N0}";
        if (ResourceLoader.LoadEventPointIcon(kind) is { } icon) _getPointImg.Sprite = _afterPointtImg.Sprite = icon;
    }

    async Task PlayAsync()
    {
        using var wait = CancellationTokenSource.CreateLinkedTokenSource(_skip.Token, Node.Life);
        try
        {
            await Wait.Seconds(StepSeconds, wait.Token);
            _playerLevelGaugeView.ShowGaugeAnimation();
            if (_evenScoreDetailObj.Active)
            {
                await Wait.Seconds(StepSeconds, wait.Token);
                await _pointAfterAnimation.PlayAsTask("Show", wait.Token);
            }
            await Wait.Seconds(StepSeconds, wait.Token);
            await _rewardListView.Show(wait.Token);
            if (_getCoinObj.Active) await _coinView.Show(wait.Token);
        }
        catch (OperationCanceledException) when (!Node.Life.IsCancellationRequested)
        {
            _playerLevelGaugeView.Skip();
            _pointAfterAnimation.Play("Show");
            _rewardListView.Skip();
            _coinView.Skip();
        }
        _skipButton.Node.Active = false;
    }

    protected override void OnDestroy() => _skip.Dispose();
}
