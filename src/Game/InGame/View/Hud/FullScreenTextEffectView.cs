using Ostra.InGame.Tutorial;
using Shared.Audio;

namespace Ostra.InGame.View;

/// <summary>
/// Shows what appears over the board in the course of a stage: the combo, the praise after
/// a move, which then starts the enemies' phase, and at the end the cheer and the result.
/// </summary>
public sealed class FullScreenTextEffectView : SimpleViewBase
{
    const float ClearDelay = .1f, ResultCoverSeconds = .4f, MaxTotalWaitSeconds = 4;

    CanvasGroup _canvasGroup = null!;
    InGameTapEffectView _inGameTapEffectView = null!;
    InGameTutorialView _inGameTutorialView = null!;
    TutorialShowView _tutorialShowView = null!;
    List<Camera> _disableOnResultCameras = [];

    FullScreenEffectComboScoreView? _comboView;
    int _runningCombos;
    bool _isPraising, _isCleared;

    static BoardModel Board => BoardModel.Instance;

    public override void Setup()
    {
        _canvasGroup.Blocks = false;
        Board.StageStarted.Take(1).Subscribe(_ => Prerendering.Of(Create<FullScreenEffectComboResultView>(InGameResourcePaths.ComboPraise)))
            .AddTo(this);
        // Check before the praise whether the stage is decided. If pieces that break during the praise decide it,
        // the enemy phase must start all the same, as the stage's end is then only detected after that phase.
        Board.CascadeFinished.Where(_ => !_isCleared).Subscribe(chain =>
        {
            var goesOn = !Board.IsStageDecided;
            Node.Run(() => PlayPraiseAsync(chain, goesOn));
        }).AddTo(this);
        Board.MoveBonusStarted.Subscribe(_ => Node.Run(PlayClearEffectAsync)).AddTo(this);
        Board.FinalScore.Take(1).Subscribe(result => Node.Run(() => ShowResultAsync(result.Score, result.Rank))).AddTo(this);
        ScoreModel.Instance.Chain.Skip(1).Where(_ => !Board.IsMoveBonusSkipped).Subscribe(count => Node.Run(() => PlayComboAsync(count)))
            .AddTo(this);
        // Another team has other voices.
        PartyModel.Instance.PartyChanged.Skip(1).Subscribe(_ => ForgetComboView()).AddTo(this);
    }

    static void Publish<T>(T message) => EventBus.Instance.Publish(message);

    T? Create<T>(string path) where T : class => ResourceLoader.LoadTemplate(path)?.Create<T>(Node);

    void ForgetComboView()
    {
        _comboView?.Node.Destroy();
        _comboView = null;
    }

    async Task PlayComboAsync(int count)
    {
        if (_comboView is null)
        {
            _comboView = Create<FullScreenEffectComboScoreView>(InGameResourcePaths.ComboView);
            _comboView?.Setup();
        }
        if (_comboView is not { } view) return;
        _runningCombos++;
        try
        {
            // Prepare the images of the next number meanwhile.
            view.SetComboCount(count + 1);
            Display.Prepare(view.Node);
            view.SetComboCount(count);
            await view.Show();
        }
        finally
        {
            _runningCombos--;
        }
    }

    async Task PlayPraiseAsync(int chain, bool goesOn)
    {
        Publish(new FullScreenTextShowingMessage(true));
        FullScreenEffectComboResultView? view = null;
        try
        {
            // Wait for a frame, as the model is still ending the turn.
            await Wait.Frame(Node.Life);
            var latest = Time.Now + (_comboView?.ShowAnimationLength ?? 0);
            await Wait.Until(() => _runningCombos == 0 || Time.Now >= latest, Node.Life);
            view = Create<FullScreenEffectComboResultView>(InGameResourcePaths.ComboPraise);
            if (view is null) return;
            _isPraising = true;
            view.Setup(chain);
            await view.Show();
        }
        finally
        {
            _isPraising = false;
            view?.Node.Destroy();
            if (this.IsAlive())
            {
                if (goesOn) Publish(new EnemyPhaseStartMessage());
                Publish(new FullScreenTextShowingMessage(false));
            }
        }
    }

    SuccessTextScreenEffectView? CreateCheer(int winner)
    {
        var cheer = Create<SuccessTextScreenEffectView>(InGameResourcePaths.SuccessCutIn);
        cheer?.Setup(winner, isEnemy: false);
        return cheer;
    }

    async Task PlayClearEffectAsync()
    {
        _isCleared = true;
        // Not Dice.Shared: battles draw from it, and a replay has to draw the same numbers without any cheers.
        var winner = PartyModel.Instance.Party is { Count: > 0 } party ? party[Dice.Effects.Range(0, party.Count)].CharacterUniqId : 0;
        Prerendering.Of(CreateCheer(winner));
        try
        {
            do
            {
                await Wait.Until(() => _runningCombos == 0 && !_isPraising, Node.Life);
                await Wait.Seconds(ClearDelay, Node.Life);
            }
            // Another combo or praise may have started during the delay.
            while (_runningCombos > 0 || _isPraising);
            _canvasGroup.Blocks = true;
            if (winner == 0 || CreateCheer(winner) is not { } cheer) return;
            if (WinVoice.PathOf(winner) is { } voice) BattleSound.Play(SoundCatalogue.Group.Voice.Voice1, voice);
            BattleSound.Play(SoundCatalogue.Group.Se.InGameCommon, SoundCatalogue.Se.ResultSuccess);
            await cheer.Show();
        }
        finally
        {
            if (this.IsAlive()) Publish(new FullScreenTextFinishedMessage());
        }
    }

    async Task ShowResultAsync(long score, ScoreRank rank)
    {
        _canvasGroup.Blocks = true;
        var setup = Board.Setup;
        if (setup.StageType == StageType.Raid)
        {
            if (RaidInGameModel.Instance.Result is not { } job) return;
            var sending = EventRankings.SendAsync(EventKind.Raid, job.RaidId, Node.Life);
            await ShowAsync<RaidResultView>(InGameResourcePaths.RaidResult, view => view.Setup(job, _inGameTapEffectView, sending),
                view => view.Show());
            return;
        }
        switch (StageSession.Instance.Outcome)
        {
            case MarathonEventResultDto run:
                // On a bad connection, show the result without waiting any longer.
                await Task.WhenAny(EventRankings.SendAsync(EventKind.Marathon, setup.Key.EventId), Wait.RealSeconds(MaxTotalWaitSeconds, Node.Life));
                Node.Life.ThrowIfCancellationRequested();
                run.TotalScore = EventRankings.TotalOf(EventKind.Marathon, setup.Key.EventId);
                await ShowAsync<MarathonEventResultView>(InGameResourcePaths.MarathonEventResult,
                    view => view.Setup(run, _inGameTapEffectView), view => view.Show());
                break;
            case { } ride:
                await ShowAsync<IdleEventResultView>(InGameResourcePaths.IdleEventResult, view => view.Setup(ride, _inGameTapEffectView), view => view.Show());
                break;
            default:
                await ShowAsync<ResultView>(InGameResourcePaths.ResultView,
                    view => view.Setup(_inGameTapEffectView, _inGameTutorialView, _tutorialShowView, score, rank), view => view.Show());
                break;
        }
    }

    async Task ShowAsync<T>(string path, Action<T> setup, Func<T, Task> show) where T : Component
    {
        if (Create<T>(path) is not { } result) return;
        setup(result);
        var showing = show(result);
        await Wait.Seconds(ResultCoverSeconds, Node.Life);
        foreach (var camera in _disableOnResultCameras) camera.Enabled = false;
        await showing;
    }
}
