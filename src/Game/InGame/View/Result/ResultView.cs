using Ostra.InGame.Tutorial;
using Shared.Audio;

namespace Ostra.InGame.View;

/// <summary>The result of a cleared stage. Its parts appear one after the other; a tap shows the rest at once.</summary>
public sealed class ResultView : StageResultView
{
    const float PauseSeconds = 1;
    // The label of a training stage has the form "name,level".
    const int PartsOfTrainingLabel = 2;

    ReviewView? _reviewView;
    CommonButton _skipButton = null!;

    readonly CancellationTokenSource _skip = new();
    InGameTutorialView? _tutorial;
    TutorialShowView? _guide;
    bool _isTutorial;

    public void Setup(InGameTapEffectView tapEffect, InGameTutorialView tutorial, TutorialShowView guide, long score, ScoreRank rank)
    {
        _tutorial = tutorial;
        _guide = guide;
        var setup = Session.Setup;
        _isTutorial = StageAPI.GetStage(setup.StageId) is { ClearCount: < 2 }
            && InGameTutorialView.HasTutorial(setup.StageId, InGameTutorialView.AfterStage);
        Fill(tapEffect, score, rank);
        ShowTitle(setup);

        _retryButton.Setup("", SoundCatalogue.Se.Collect);
        // During a tutorial, these buttons do nothing: only the arrow of ShowTutorialGuide leads on.
        if (!_isTutorial)
        {
            _nextButton.SetSeEnabled(false);
            _nextButton.OnClickOnce.Subscribe(_ => Leave()).AddTo(this);
            new StageRetry(this, setup, "result-view-").Bind(_retryButton);
        }
        _skipButton.SetSeEnabled(false);
        _skipButton.OnClickOnce.Subscribe(_ =>
        {
            PlayCollect();
            _skipButton.Node.Active = false;
            _skip.Cancel();
        }).AddTo(this);
    }

    void ShowTitle(StageSetup setup)
    {
        _stageLevelText.Node.Active = false;
        if (setup.StageType != StageType.Training)
        {
            _titleText.Value = setup.StageType == StageType.Special ? GetSpecialStageTitle(setup.StageId) : GetStageTitle(setup.StageId);
            return;
        }
        _stageTypeTextBoss.Active = _stageNumberText.Node.Active = false;
        _stageTypeTextNormal.Active = true;
        if (setup.StageLabel.Split(',') is not { Length: PartsOfTrainingLabel } parts) return;
        _titleText.Value = parts[0];
        _stageLevelText.Value = parts[1];
        _stageLevelText.Node.Active = true;
    }

    public static string GetStageTitle(int stageId)
    {
        if (MapMasterAPI.GetStage(stageId) is not { } stage) return "";
        if (MapMasterAPI.GetMap(stage.MapId) is not { } map) return "";
        return MapMasterAPI.GetArea(map.AreaId) is { } area ? MapMasterAPI.TitleOf(area.AreaName, map.MapName) : "";
    }

    public static string GetSpecialStageTitle(int stageId)
    {
        if (SpecialStageMasterAPI.GetSpecialStage(stageId) is not { } stage) return "";
        return SpecialStageMasterAPI.GetSpecialStageBase(stage.SpecialStageId)?.Title ?? "";
    }

    protected override void OnDestroy()
    {
        _skip.Dispose();
        base.OnDestroy();
    }

    /// <summary>Completes when there is nothing more to see.</summary>
    public async Task Show()
    {
        BeginShow();
        try
        {
            await PlayShowSequence(_skip.Token);
        }
        catch (OperationCanceledException) when (this.IsAlive())
        {
            SkipAnimation();
            // Leave the result visible for a moment before the gem jar covers it.
            await Wait.Seconds(PauseSeconds, Node.Life);
        }
        if (_reviewView is { } review) await review.ShowReviewPopup();
        if (!_isTutorial) await _bankView.Show();
    }

    async Task PlayShowSequence(CancellationToken skip)
    {
        await _parentAnimation.PlayAsTask(ShowState, skip);
        await ShowRankAndScore(skip);
        await Wait.Seconds(PauseSeconds, skip);
        await _playerLevelAnimation.PlayAsTask(ShowState, skip);
        _playerLevelGaugeView.ShowGaugeAnimation();
        await Wait.Seconds(PauseSeconds, skip);
        await _charaAreaAnimation.PlayAsTask(ShowState, skip);
        foreach (var character in _characterViews) character.UpdateExp();
        await _rewardAreaAnimation.PlayAsTask(ShowState, skip);
        await _rewardListView.Show(skip);
        await _ostraCoinView.Show(skip);
        await _rewardAreaButtonsAnimation.PlayAsTask(ShowState, skip);
        _skipButton.Node.Active = false;
        ShowTutorialGuide();
    }

    void SkipAnimation()
    {
        if (_parentAnimation[ShowState] is { } entrance) entrance.Progress = 1;
        ShowRankAndScoreAtOnce();
        foreach (var area in new[] { _playerLevelAnimation, _charaAreaAnimation, _rewardAreaAnimation }) area.Play(DefaultState);
        _playerLevelGaugeView.Skip();
        foreach (var character in _characterViews) character.Skip();
        _rewardListView.Skip();
        _ostraCoinView.Skip();
        _rewardAreaButtonsAnimation.Play(DefaultState, ShowTutorialGuide);
    }

    void ShowTutorialGuide()
    {
        if (!_isTutorial) return;
        _guide?.ShowTutorialArrowPopup(_nextButton.Node, Leave, ArrowDirection.Down, 0);
        _tutorial?.Show(InGameTutorialView.AfterStage);
    }

    static void Leave()
    {
        PlayCollect();
        GoToNext();
    }
}
