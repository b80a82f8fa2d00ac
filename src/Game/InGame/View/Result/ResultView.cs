using System.Globalization;
using Ostra.InGame.Tutorial;
using Shared.Audio;

namespace Ostra.InGame.View;

/// <summary>
/// The road is done: rank and score, what the party has learnt, the rewards, and the way on. Everything comes in by itself;
/// a tap brings the rest at once.
/// </summary>
public sealed class ResultView : Component
{
    const int ClickGuard = 1000, Heroes = 3;

    [States("Show")]
    ClipPlayer _parentAnimation = null!;
    [States("Show")]
    ClipPlayer _stageRankAnimation = null!, _scoreAreaAnimation = null!, _rewardAreaAnimation = null!, _charaAreaAnimation = null!,
        _playerLevelAnimation = null!, _rewardAreaButtonsAnimation = null!;
    Image _backGround = null!, _rankImage = null!;
    Text _titleText = null!, _stageNumberText = null!;
    Node _newScoreTextEffectObject = null!;
    ScoreGaugeView _scoreGaugeView = null!;
    List<Image> _heroImages = [];
    List<ResultCharacterView> _characterViews = [];
    ResultRewardListView _rewardListView = null!;
    LevelGaugeView _playerLevelGaugeView = null!;
    CommonTextButton _retryButton = null!, _nextButton = null!;
    CommonButton _skipButton = null!;

    readonly CancellationTokenSource _skip = new();
    InGameTapEffectView? _tapEffect;
    InGameTutorialView? _tutorial;
    ScoreRank _rank;
    bool _isRetrying, _isTutorial;

    static StageSession Session => StageSession.Instance;

    public void Setup(InGameTapEffectView tapEffect, InGameTutorialView tutorial, long score, ScoreRank rank)
    {
        (_tapEffect, _tutorial, _rank) = (tapEffect, tutorial, rank);
        var setup = Session.Setup;
        _isTutorial = StageAPI.GetStage(setup.StageId) is { ClearCount: < 2 } && tutorial.HasTutorial(setup.StageId, InGameTutorialView.AfterStage);
        if (ResourceLoader.LoadResultBackground(CountryUtility.CountryOf(setup.StageId)) is { } scenery) _backGround.Sprite = scenery;
        if (ResourceLoader.LoadStageRankSprite(rank.ToString()) is { } letter) _rankImage.Sprite = letter;
        (_stageNumberText.Value, _titleText.Value) = (setup.StageLabel, TitleOf(setup));
        _newScoreTextEffectObject.Active = Session.IsHighScore;
        _scoreGaugeView.Setup(ScoreModel.Instance.RankScoreOf, score);

        var party = PartyModel.Instance.Party;
        for (var i = 0; i < _heroImages.Count; i++)
        {
            _heroImages[i].Node.Active = i < Math.Min(Heroes, party.Count);
            if (i < party.Count && ResourceLoader.LoadCharacterRealSprite(ResourceLoader.GetCharacterLookKey(party[i].CharacterUniqId, true), "_smile") is { } bust) _heroImages[i].Sprite = bust;
        }
        for (var i = 0; i < _characterViews.Count; i++)
        {
            _characterViews[i].Node.Active = i < party.Count;
            if (i < party.Count) _characterViews[i].Setup(party[i]);
        }
        _rewardListView.Setup(Session.Rewards);
        GainExp();
        BindButtons(setup);
    }

    static string TitleOf(StageSetup setup)
    {
        if (setup.StageType == StageType.Special)
            return SpecialStageMasterAPI.GetSpecialStage(setup.StageId) is { } special ? SpecialStageMasterAPI.GetSpecialStageBase(special.SpecialStageId)?.Title ?? "" : "";
        return MapMasterAPI.GetStage(setup.StageId) is { } stage && MapMasterAPI.GetMap(stage.MapId) is { } map
            ? string.Join(" ", new[] { MapMasterAPI.GetArea(map.AreaId)?.AreaName, map.MapName }.Where(name => !string.IsNullOrEmpty(name))) : "";
    }

    void GainExp()
    {
        var (level, exp) = (StatusAPI.GetLevel(), StatusAPI.GetExp());
        if (Session.ExpSteps.Count < 2)
        {
            _playerLevelGaugeView.Setup(level, exp, exp, []);
            return;
        }
        var end = exp + Session.GainedExp;
        StatusAPI.SetExp(end);
        StatusAPI.SetLevel(Math.Max(level, UserLevelMasterAPI.GetLevelFromExp(end)));
        _playerLevelGaugeView.Setup(level, exp, end, Session.ExpSteps);
    }

    void BindButtons(StageSetup setup)
    {
        _skipButton.SetSeEnabled(false);
        _skipButton.OnClickOnce.Subscribe(_ => _skip.Cancel()).AddTo(this);
        _nextButton.Setup("", SoundCatalogue.Se.Collect, ClickGuard);
        _nextButton.OnClickOnce.Subscribe(_ => EventBus.Instance.Publish(new ResultClosedMessage())).AddTo(this);
        // The first lessons lead on.
        _retryButton.Node.Active = !_isTutorial;
        _retryButton.Setup("", SoundCatalogue.Se.Collect, ClickGuard);
        _retryButton.OnClickDefendChattering.Where(_ => !_isRetrying).Subscribe(_ => Node.Run(() => RetryAsync(setup))).AddTo(this);
    }

    protected override void OnDestroy()
    {
        _skip.Dispose();
        _tapEffect?.SetActiveTapEffect(false);
    }

    public async Task Show()
    {
        _tapEffect?.SetActiveTapEffect(true);
        AudioMixerOperator.Instance.Stop("BGM");
        AudioMixerOperator.Instance.Play("BGM", SoundCatalogue.Bgm.PuzzleClear, isLoop: true, bindOnScene: false);
        EventBus.Instance.Publish(new GameSpeedMessage());
        try
        {
            await PlayInTurnAsync(_skip.Token);
        }
        catch (OperationCanceledException) when (this.IsAlive())
        {
            ShowAtOnce();
        }
        _skipButton.Node.Active = false;
        if (_isTutorial) _tutorial?.Show(InGameTutorialView.AfterStage);
    }

    async Task PlayInTurnAsync(CancellationToken skip)
    {
        _parentAnimation.Play("Show");
        await Wait.Seconds(.35f, skip);
        _stageRankAnimation.Play("Show");
        BattleSound.Play("SE", string.Format(CultureInfo.InvariantCulture, SoundCatalogue.Se.ResultRank, _rank));
        await Wait.Seconds(.15f, skip);
        _scoreAreaAnimation.Play("Show");
        if (Session.IsHighScore) BattleSound.Play("SE", SoundCatalogue.Se.Scoreup);
        _scoreGaugeView.UpdateScore(.7f);
        await Wait.Seconds(.2f, skip);
        _rewardAreaAnimation.Play("Show");
        await _rewardListView.Show(skip);
        _charaAreaAnimation.Play("Show");
        foreach (var character in _characterViews) character.UpdateExp();
        await Wait.Seconds(.15f, skip);
        _playerLevelAnimation.Play("Show");
        _playerLevelGaugeView.ShowGaugeAnimation();
        _rewardAreaButtonsAnimation.Play("Show");
        await Wait.Seconds(.2f, skip);
    }

    void ShowAtOnce()
    {
        foreach (var area in new[] { _parentAnimation, _stageRankAnimation, _scoreAreaAnimation, _rewardAreaAnimation, _charaAreaAnimation, _playerLevelAnimation, _rewardAreaButtonsAnimation })
        {
            if (!area.IsPlaying("Show")) area.Play("Show");
            if (area["Show"] is { } state) state.Progress = 1;
        }
        _scoreGaugeView.Skip();
        _rewardListView.Skip();
        foreach (var character in _characterViews) character.Skip();
        _playerLevelGaugeView.Skip();
    }

    async Task RetryAsync(StageSetup setup)
    {
        if (!StageRetry.CanAfford(setup))
        {
            StageRetry.ShowNotEnoughStamina("result-view-not-enough-stamina-popup-content");
            return;
        }
        _isRetrying = true;
        _isRetrying = await StageRetry.TryAsync(setup, Node.Life);
    }
}
