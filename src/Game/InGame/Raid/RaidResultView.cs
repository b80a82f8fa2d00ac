/*
 * Plays the result of a won raid as a chain of animations that the player can cut short. Setup
 * must come first: it stores the result, fills the texts and wires the buttons. Show then runs
 * PlayAsync with the token of _skip. The skip button cancels that token, and ShowAllAtOnce brings
 * every area to its final state from wherever the chain stopped. On both ways the bank and the
 * offer of an ad follow, and the ad may change the points once more through ShowPoints.
 */
using System.Globalization;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.InGame.View;

/// <summary>
/// The result of a raid whose boss is beaten: rank and score, the event's points,
/// the rewards. All of it has been saved before; this view only shows it.
/// </summary>
public sealed class RaidResultView : Component
{
    const string ShowState = "Show";
    const float RankSoundDelay = .2f, HighScoreSoundDelay = .5f;

    [States("Show")]
    ClipPlayer _parentAnimation = null!, _pointAreaAnimation = null!, _pointAfterAnimation = null!, _rewardAreaAnimation = null!,
        _nextButtonAnimation = null!;
    [States("D_Show", "C_Show", "B_Show", "A_Show", "S_Show")]
    ClipPlayer _stageRankAnimation = null!;
    [States("Show", "Default")]
    ClipPlayer _scoreAreaAnimation = null!;
    float _showRewardAreaButtonDelay = 1;
    Image _bg = null!, _titleImage = null!, _difficultyImage = null!, _firstHalf = null!, _secondHalf = null!;
    List<Image> _heroImages = [];
    ScoreGaugeView _scoreGaugeView = null!;
    Node _newScoreTextEffectGameObject = null!;
    Text _totalGetScoreText = null!, _totalScoreText = null!, _totalGetEventPointText = null!, _beforePointText = null!;
    Text _afterPointText = null!;
    CommonButton _totalGetScoreButton = null!, _totalGetEventPointButton = null!, _skipButton = null!;
    ResultRewardListView _rewardListView = null!;
    ResultOstraCoinView _ostraCoinView = null!;
    ResultBankView _bankView = null!;
    CommonTextButton _nextButton = null!;

    /// <summary>
    /// Cancelled by the skip button only, and disposed with the view.
    /// </summary>
    readonly CancellationTokenSource _skip = new();
    InGameTapEffectView? _tapEffect;
    RaidEventResultDto _result = new();

    static RaidInGameModel Raid => RaidInGameModel.Instance;
    static void Publish<T>(T message) => EventBus.Instance.Publish(message);

    /// <param name="sending">Sends the score, which may take a while. The total is updated afterwards.</param>
    public void Setup(RaidEventResultDto result, InGameTapEffectView tapEffect, Task sending)
    {
        // Stored before anything else, as ShowTotal, ShowPoints and the buttons read it.
        _result = result;
        _tapEffect = tapEffect;
        if (ResourceLoader.LoadRaidBackground(result.RaidStageId) is { } scenery) _bg.Sprite = scenery;
        if (ResourceLoader.LoadRaidLogo(result.RaidId) is { } logo) _titleImage.Sprite = logo;
        RaidLevelText.Show(_difficultyImage, result.RaidStageId);
        _firstHalf.Node.Active = result.Half == RaidHalf.FirstHalf;
        _secondHalf.Node.Active = result.Half == RaidHalf.SecondHalf;
        ShowTeams();
        _totalGetScoreText.Value = $"{result.Score:N0}";
        ShowTotal();
        // The total is shown at once and again when the score has been sent. The player may have
        // left by then, so the view is checked before it is touched.
        Node.Run(async () =>
        {
            await sending;
            if (this.IsAlive()) ShowTotal();
        });
        ShowPoints(result.PointsGained, result.PointsAfter);
        _rewardListView.Setup(Raid.Rewards);
        var coins = CurrencyWalletStore.Instance.OstraCoin.CurrentValue;
        // The wallet already holds the coins won, so they are taken off for the start of the
        // count. With 120 coins now and 20 won, it goes from 100 to 120.
        var gained = Raid.Rewards.Where(reward => reward.ItemDto.Type == ItemType.OstraCoin).Sum(reward => reward.ItemDto.Amount);
        _ostraCoinView.Setup(coins - gained, coins);
        _bankView.Setup(BankStore.Instance.LastSaving);
        SetupButtons();
    }

    void ShowTotal() => _totalScoreText.Value = EventResultView.Total(EventRankings.TotalOf(EventKind.Raid, _result.RaidId));

    /// <summary>Shows the leaders of the last teams, as there are fewer images than teams.</summary>
    void ShowTeams()
    {
        // Empty teams are dropped first, because the next line reads the first member of each
        // team. With three teams and two images, the second and third leaders are shown.
        var teams = (Raid.Setup.Party?.Decks ?? []).Where(team => team.Count > 0);
        var leaders = teams.Select(team => team[0].CharacterUniqId).TakeLast(_heroImages.Count).ToList();
        _heroImages.Fill(leaders, StageResultView.ShowHero);
    }

    void SetupButtons()
    {
        _totalGetScoreButton.WhenTapped(() => RaidResultDetailPopup.ShowScore(_result));
        // The result is read at the tap, so after an ad the popup includes the points it brought.
        _totalGetEventPointButton.WhenTapped(() => RaidResultDetailPopup.ShowPoints(_result));
        _nextButton.Setup("", SoundCatalogue.Se.Collect);
        _nextButton.OnClickOnce.Subscribe(_ => Publish(new RaidReturnToTopAction())).AddTo(this);
        _skipButton.Setup(SoundCatalogue.Se.Collect);
        _skipButton.OnClickOnce.Subscribe(_ =>
        {
            // Hidden at once, then the cancellation ends the step that PlayAsync is waiting for,
            // and Show goes on with ShowAllAtOnce.
            _skipButton.Node.Active = false;
            _skip.Cancel();
        }).AddTo(this);
    }

    /// <summary>
    /// Used by Setup, and by RaidVideoAd when the ad has been watched. The points before the battle
    /// stay the same, so only the gain and the new total are passed in.
    /// </summary>
    void ShowPoints(int gained, long after)
    {
        _totalGetEventPointText.Value = $"+{gained:N0}";
        _beforePointText.Value = $"{_result.PointsBefore:N0}";
        _afterPointText.Value = $"{after:N0}";
    }

    protected override void OnDestroy()
    {
        _skip.Dispose();
        _tapEffect?.SetActiveTapEffect(false);
    }

    /// <summary>Completes when the player has answered the offer of an ad, if there is one.</summary>
    public async Task Show()
    {
        _tapEffect?.SetActiveTapEffect(true);
        BattleSound.StopMusic();
        AudioMixerOperator.Instance.Play(SoundCatalogue.Group.Bgm.Root, SoundCatalogue.Bgm.PuzzleClear, isLoop: true, bindOnScene: false);
        Publish(new GameSpeedMessage());
        try
        {
            await PlayAsync(_skip.Token);
        }
        catch (OperationCanceledException) when (this.IsAlive())
        {
            ShowAllAtOnce();
        }
        await _bankView.Show();
        // Bound to the life of the node and not to _skip, as a token cancelled by a skip would end
        // the offer at once.
        await RaidVideoAd.OfferAsync(_result, ShowPoints, Node.Life);
    }

    async Task PlayAsync(CancellationToken skip)
    {
        await _parentAnimation.PlayAsTask(ShowState, skip);
        PrepareScore();
        // The rank is part of the state's name: rank S plays "S_Show". A new rank needs its own
        // state on this player.
        await _stageRankAnimation.PlayAsTask($"{_result.ClearRank}_Show", skip);
        if (Raid.IsHighScore) BattleSound.Play("SE", SoundCatalogue.Se.Scoreup);
        await _scoreAreaAnimation.PlayAsTask(ShowState, skip);
        _scoreGaugeView.UpdateScore(1);
        await _pointAreaAnimation.PlayAsTask(ShowState, skip);
        await _pointAfterAnimation.PlayAsTask(ShowState, skip);
        await _rewardAreaAnimation.PlayAsTask(ShowState, skip);
        await _rewardListView.Show(skip);
        await _ostraCoinView.Show(skip);
        // From here the player can't skip any more, so the delay and the entrance of the next
        // button run to their end.
        _skipButton.Node.Active = false;
        await Wait.Seconds(_showRewardAreaButtonDelay, skip);
        await _nextButtonAnimation.PlayAsTask(ShowState, skip);
    }

    void ShowAllAtOnce()
    {
        if (_parentAnimation[ShowState] is { } entrance) entrance.Progress = 1;
        // No current clip is taken to mean that PlayAsync was stopped before PrepareScore. They
        // run there without a wait between them, so this check keeps the gauge from being set up
        // twice and the rank sound from playing twice.
        if (_stageRankAnimation.Current is null)
        {
            PrepareScore();
            _stageRankAnimation.Play($"{_result.ClearRank}_Show");
        }
        // Has to be checked before the score area plays below. PlayAsync gives this sound just
        // before that clip, so a clip there means it has been heard. If the rank starts here too,
        // its sound comes after .2 seconds and this one .3 later.
        if (Raid.IsHighScore && _scoreAreaAnimation.Current is null)
            Later.Call(HighScoreSoundDelay, () => BattleSound.Play("SE", SoundCatalogue.Se.Scoreup), Node);
        _scoreAreaAnimation.Play("Default");
        _scoreGaugeView.UpdateScore(0);
        _scoreGaugeView.Skip();
        // The next button is included, as PlayAsync would only have reached it at the very end.
        foreach (var area in new[] { _pointAreaAnimation, _pointAfterAnimation, _rewardAreaAnimation, _nextButtonAnimation })
            area.PlayIfNew(ShowState);
        _rewardListView.Skip();
        _ostraCoinView.Skip();
    }

    /// <summary>
    /// Must run before the gauge's UpdateScore, on either way through Show, as it gives the gauge
    /// its rank limits and the score.
    /// </summary>
    void PrepareScore()
    {
        _newScoreTextEffectGameObject.Active = Raid.IsHighScore;
        _scoreGaugeView.Setup(ScoreModel.Instance.RankScoreOf, _result.Score);
        // Play the sound when the seal with the rank comes down.
        Later.Call(RankSoundDelay,
            () => BattleSound.Play("SE",
                string.Format(CultureInfo.InvariantCulture, SoundCatalogue.Se.ResultRank, _result.ClearRank)), Node);
    }
}
