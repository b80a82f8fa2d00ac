using System.Globalization;
using Ostra.OutGame.Event;
using Ostra.Stores;

namespace Ostra.InGame.View;

/// <summary>The result of a marathon stage. It includes the score if that counts for the ranking, and sometimes offers an ad for more points.</summary>
public sealed class MarathonEventResultView : EventResultView
{
    /// <summary>By how much the panel shrinks without one of its two bonus rows, and without both.</summary>
    const float SingleBonusRowShrink = 20, NoBonusShrink = 88;

    Node _scorePanel = null!, _pointPanel = null!, _bonusWindowObject = null!, _eventBonusObject = null!, _bossLevelBonusObject = null!;
    Text _totalGetScoreText = null!, _eventBonusText = null!, _bossLevelBonusText = null!, _totalScoreText = null!;
    Text _revivalTotalGetPointText = null!, _revivalBeforePointText = null!, _revivalAfterPointText = null!;
    Box _eventScoreDetailAreaPanelRectTf = null!, _scoreDetailRectTf = null!, _cumulativeScoreGroupRectTf = null!, _lineRectTf = null!;
    Box _getEventPointGroupRectTf = null!;
    MarathonEventResultDto _result = null!;

    static MarathonEventModel Run => MarathonEventModel.Instance;

    public void Setup(MarathonEventResultDto result, InGameTapEffectView tapEffect)
    {
        _result = result;
        Fill(result, tapEffect, MarathonMasterAPI.GetMarathonEntity(Run.CurrentMarathonId)?.Name ?? "",
            Session.Setup.Key.Level.ToString(CultureInfo.InvariantCulture), "marathon-event-result-view-");
        _scorePanel.Active = !Run.IsRevival && Run.CanReceiveRankingReward;
        _pointPanel.Active = !_scorePanel.Active;
        if (_scorePanel.Active) SetupScorePanel(result);
    }

    void SetupScorePanel(MarathonEventResultDto result)
    {
        var eventBonus = result.Score - result.Score / ScoreModel.Instance.ScoreRate;
        _eventBonusObject.Active = eventBonus > 0;
        _bossLevelBonusObject.Active = result.BossLevelBonus > 0;
        _bonusWindowObject.Active = _eventBonusObject.Active || _bossLevelBonusObject.Active;
        _eventBonusText.Value = Gain(eventBonus);
        _bossLevelBonusText.Value = Gain(result.BossLevelBonus);
        _totalGetScoreText.Value = Total(result.Score);
        _totalScoreText.Value = Total(result.TotalScore);
        if (_eventBonusObject.Active && _bossLevelBonusObject.Active) return;

        var shrink = _bonusWindowObject.Active ? SingleBonusRowShrink : NoBonusShrink;
        foreach (var panel in new[] { _eventScoreDetailAreaPanelRectTf, _scoreDetailRectTf }) panel.Height -= shrink;
        foreach (var moved in new[] { _eventScoreDetailAreaPanelRectTf, _cumulativeScoreGroupRectTf, _lineRectTf,
            _getEventPointGroupRectTf }) moved.Place.LocalPosition += new Vector3(0, shrink, 0);
    }

    protected override void ShowPoints(int gained, long before, long after)
    {
        base.ShowPoints(gained, before, after);
        _revivalTotalGetPointText.Value = Gain(gained);
        _revivalBeforePointText.Value = Total(before);
        _revivalAfterPointText.Value = Total(after);
    }

    /// <summary>Completes when the player has answered the offer of an ad, if there is one.</summary>
    public override async Task Show()
    {
        await base.Show();
        if (_result.ShowMovieReward) await PlayMovieRewardAsync();
    }

    async Task PlayMovieRewardAsync()
    {
        var popup = AppServices.PopupProvider.Provide<EventMovieRewardPopup>();
        popup.OnSuccessShowAd.Subscribe(_ =>
        {
            EventVideoAds.Reward(EventKind.Marathon, Run.CurrentMarathonId, _result.MovieRewardPoints - _result.PointsGained);
            ShowPoints(_result.MovieRewardPoints, _result.PointsBefore, _result.MovieRewardPointsAfter);
        }).AddTo(popup);
        popup.Setup(Run.MovieRewardCharacterId, Run.MovieRewardPieceColor, _result.MovieRewardBonusRate, _result.PointsGained,
            _result.MovieRewardPoints);
        await popup.OnClose.FirstAsync(Node.Life);
    }
}
