using System.Globalization;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.InGame.View;

/// <summary>
/// The base of the results of all cleared stages except raids: the party before the scenery, rank and score,
/// experience, rewards and coins. All of it has been saved before; this view only shows it.
/// </summary>
public abstract class StageResultView : Component
{
    protected const string ShowState = "Show", DefaultState = "Default";
    const float LevelUpLoopInterval = 1, RankSoundDelay = .2f, HighScoreSoundDelay = .5f;

    [States("Show")]
    protected ClipPlayer _parentAnimation = null!, _playerLevelAnimation = null!, _charaAreaAnimation = null!, _rewardAreaAnimation = null!,
        _rewardAreaButtonsAnimation = null!;
    [States("D_Show", "C_Show", "B_Show", "A_Show", "S_Show")]
    ClipPlayer _stageRankAnimation = null!;
    [States("Show", "Default")]
    protected ClipPlayer _scoreAreaAnimation = null!;
    protected Image _backGround = null!;
    protected Text _titleText = null!, _stageNumberText = null!, _stageLevelText = null!;
    protected Node _stageTypeTextNormal = null!, _stageTypeTextBoss = null!;
    Node _newScoreTextEffectObject = null!;
    ScoreGaugeView _scoreGaugeView = null!;
    /// <summary>The couriers on the left, on the right, and in front.</summary>
    List<Image> _heroImages = [];
    protected List<ResultCharacterView> _characterViews = [];
    protected ResultRewardListView _rewardListView = null!;
    protected LevelGaugeView _playerLevelGaugeView = null!;
    protected ResultOstraCoinView _ostraCoinView = null!;
    protected ResultBankView _bankView = null!;
    protected CommonTextButton _retryButton = null!, _nextButton = null!;

    readonly IntervalTimer _levelUpLoopTimer = new();
    readonly Subject<Unit> _levelUpLoopTick = new();
    InGameTapEffectView? _tapEffect;
    long _score;
    ScoreRank _rank;

    protected static StageSession Session => StageSession.Instance;

    protected void Fill(InGameTapEffectView tapEffect, long score, ScoreRank rank)
    {
        _tapEffect = tapEffect;
        _score = score;
        _rank = rank;
        var setup = Session.Setup;
        var party = PartyModel.Instance.Party;
        var rewards = Session.Rewards;
        if (ResourceLoader.LoadResultBackground(CountryUtility.CountryOf(setup.StageId)) is { } scenery) _backGround.Sprite = scenery;
        _stageNumberText.Value = setup.StageLabel;
        var isBossStage = setup.Enemies.Any(enemy => enemy.IsBoss);
        _stageTypeTextNormal.Active = !isBossStage;
        _stageTypeTextBoss.Active = isBossStage;

        // The leader stands in the middle, in front of the others.
        new[] { _heroImages[^1], _heroImages[0], _heroImages[1] }.Fill(party, (hero, courier) => ShowHero(hero, courier.CharacterUniqId));
        for (var slot = 1; slot <= _characterViews.Count; slot++)
        {
            var courier = party.FirstOrDefault(member => member.Index == slot);
            _characterViews[slot - 1].SetEnable(courier is not null);
            if (courier is not null) _characterViews[slot - 1].Setup(courier, Session.GainOf(courier), _levelUpLoopTick);
        }
        _playerLevelGaugeView.Setup(Session.PlayerGain);
        _playerLevelGaugeView.OnStartLevelUpLoopAnim = _levelUpLoopTick;
        _rewardListView.Setup(rewards);
        var coins = CurrencyWalletStore.Instance.OstraCoin.CurrentValue;
        var gained = rewards.Where(reward => reward.ItemDto.Type == ItemType.OstraCoin).Sum(reward => reward.ItemDto.Amount);
        _ostraCoinView.Setup(coins - gained, coins);
        _bankView.Setup(BankStore.Instance.LastSaving);
        _levelUpLoopTimer.Start(LevelUpLoopInterval, () => _levelUpLoopTick.OnNext(Unit.Default));
    }

    internal static void ShowHero(Image hero, int characterId)
    {
        var look = ResourceLoader.GetCharacterLookKey(characterId, true);
        if (ResourceLoader.LoadCharacterRealSprite(look, ResourceLoader.Smiling) is { } smiling) hero.Sprite = smiling;
    }

    protected override void OnDestroy()
    {
        _levelUpLoopTimer.Stop();
        _tapEffect?.SetActiveTapEffect(false);
    }

    protected void BeginShow()
    {
        _tapEffect?.SetActiveTapEffect(true);
        BattleSound.StopMusic();
        AudioMixerOperator.Instance.Play(SoundCatalogue.Group.Bgm.Root, SoundCatalogue.Bgm.PuzzleClear, isLoop: true, bindOnScene: false);
        EventBus.Instance.Publish(new GameSpeedMessage());
    }

    protected async Task ShowRankAndScore(CancellationToken skip)
    {
        PrepareScore();
        await _stageRankAnimation.PlayAsTask($"{_rank}_Show", skip);
        if (Session.IsHighScore) BattleSound.Play("SE", SoundCatalogue.Se.Scoreup);
        await _scoreAreaAnimation.PlayAsTask(ShowState, skip);
        _scoreGaugeView.UpdateScore(1);
    }

    protected void ShowRankAndScoreAtOnce()
    {
        if (_stageRankAnimation.Current is null)
        {
            PrepareScore();
            _stageRankAnimation.Play($"{_rank}_Show");
        }
        if (Session.IsHighScore && _scoreAreaAnimation.Current is null)
            Later.Call(HighScoreSoundDelay, () => BattleSound.Play("SE", SoundCatalogue.Se.Scoreup), Node);
        _scoreAreaAnimation.Play(DefaultState);
        _scoreGaugeView.UpdateScore(0);
        _scoreGaugeView.Skip();
    }

    void PrepareScore()
    {
        _newScoreTextEffectObject.Active = Session.IsHighScore;
        _scoreGaugeView.Setup(ScoreModel.Instance.RankScoreOf, _score);
        // Play the sound when the stamp comes down.
        Later.Call(RankSoundDelay,
            () => BattleSound.Play("SE", string.Format(CultureInfo.InvariantCulture, SoundCatalogue.Se.ResultRank, _rank)), Node);
    }

    protected static void PlayCollect() => BattleSound.Play("SE", SoundCatalogue.Se.Collect);
    protected static void GoToNext() => EventBus.Instance.Publish(new ResultClosedMessage());
}
