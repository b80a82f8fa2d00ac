namespace Ostra.Merge.InGame;

/// <summary>
/// The rules of the merge game: which piece comes next, which two merge, and the
/// score. Positions and contacts are up to the physics; the views report them here.
/// </summary>
public sealed class MergeGameModel : InGameModel<MergeGameModel>
{
    const MiniGameType Kind = MiniGameType.Merge;
    const int MaxDrawSize = 5, MaxPieceSize = 11;

    readonly Subject<Unit> _gameStarted = new(), _pieceDropped = new();
    readonly Subject<MergePieceSpawnDto> _pieceToHold = new();
    readonly Subject<MergePieceDto> _pieceMerged = new();
    readonly Subject<(int FirstId, int SecondId)> _pairMerged = new();
    readonly Subject<MergeResultDto> _gameFinished = new();
    readonly ReactiveProperty<MergeGameState> _state = new();
    readonly ReactiveProperty<int> _nextSize = new(), _score = new();
    readonly SortedDictionary<int, int> _mergeCounts = new(Enumerable.Range(1, MaxPieceSize).ToDictionary(size => size, _ => 0));
    readonly HashSet<int> _merged = [];
    PlayerMiniGameRecord _record = null!;
    MergePieceSpawnDto? _queued;
    int? _reported;
    int _lastId, _totalMerges;
    bool _isPieceWanted, _isFinished;

    public MergeGameModel() => BindToActiveScene();

    public int MiniGameId => _record.MiniGameId;
    public ReadOnlyReactiveProperty<MergeGameState> State => _state;
    public bool IsPlaying => _state.Value == MergeGameState.Play;

    /// <summary>The size of the next piece, or 0 before the first one is drawn.</summary>
    public ReadOnlyReactiveProperty<int> NextSize => _nextSize;
    public ReadOnlyReactiveProperty<int> Score => _score;
    public int BestScore => _record.BestScore;

    public Observable<Unit> GameStarted => _gameStarted;
    public Observable<Unit> PieceDropped => _pieceDropped;
    public Observable<MergePieceSpawnDto> PieceToHold => _pieceToHold;
    public Observable<MergePieceDto> PieceMerged => _pieceMerged;

    /// <summary>The ids of two pieces that have merged and disappear.</summary>
    public Observable<(int FirstId, int SecondId)> PairMerged => _pairMerged;

    /// <summary>Emits the result once, at the end of the game. It has been saved by then.</summary>
    public Observable<MergeResultDto> GameFinished => _gameFinished;

    public void RegisterHandlers()
    {
        var bus = EventBus.Instance;
        bus.Register<MergeGameStateMessage>(message => SetState(message.State));
        bus.Register<MergeGameStartMessage>(_ => _gameStarted.OnNext(Unit.Default));
        bus.Register<MergePieceDropMessage>(_ => _pieceDropped.OnNext(Unit.Default));
        bus.Register<MergeNextPieceRequest>(_ => RequestPiece());
        bus.Register<MergeReportMessage>(OnMergeReported);
        bus.Register<MergeGameOverMessage>(_ => Finish());
    }

    public void Initialize(int miniGameId)
    {
        var known = MiniGameAPI.Find(miniGameId, Kind);
        if (known is null)
        {
            _record = Save(miniGameId, playsToday: 0, plays: 0, lastClear: 0, lastPlay: 0, best: 0);
            return;
        }
        var playsToday = TimeUtility.HasDayChangedSince(known.LastClearDate) ? 0 : known.DailyPlayCount;
        _record = Save(miniGameId, playsToday, known.TotalPlayCount, known.LastClearDate, known.LastPlayDate, known.BestScore);
    }

    static PlayerMiniGameRecord Save(int miniGameId, int playsToday, int plays, long lastClear, long lastPlay, int best) =>
        MiniGameAPI.SaveState(miniGameId, Kind, playsToday, plays, lastClear, lastPlay, best, currentStage: 0, currentStageNumber: 0, dailyRevertCount: 0);

    /// <summary>Changes the state. The physics stop during a pause and after the end.</summary>
    void SetState(MergeGameState state)
    {
        if (_isFinished) return;
        Physics.Running = state is MergeGameState.None or MergeGameState.Play;
        _state.Value = state;
        if (IsPlaying && _isPieceWanted) RequestPiece();
    }

    void RequestPiece()
    {
        _isPieceWanted = !IsPlaying;
        if (_isPieceWanted) return;
        var piece = _queued ?? Draw();
        _queued = Draw();
        _nextSize.Value = _queued.Size;
        _pieceToHold.OnNext(piece);
    }

    MergePieceSpawnDto Draw() => new(++_lastId, MiniGameId, Dice.Shared.Range(1, MaxDrawSize + 1), IsOverMax: false);

    /// <summary>Merges two pieces. Both of them report it, one right after the other. No piece merges twice, whatever else it touches.</summary>
    void OnMergeReported(MergeReportMessage report)
    {
        if (_reported is not { } first)
        {
            _reported = report.PieceId;
            return;
        }
        _reported = null;
        if (_isFinished || _merged.Contains(first) || _merged.Contains(report.PieceId)) return;
        _merged.Add(first);
        _merged.Add(report.PieceId);
        _pairMerged.OnNext((first, report.PieceId));

        var piece = new MergePieceDto(++_lastId, MiniGameId, report.NewSize, ScoreOf(report.NewSize),
            IsOverMax: report.NewSize > MaxPieceSize, report.Position);
        _score.Value += piece.Score;
        _totalMerges++;
        if (!piece.IsOverMax)
        {
            _mergeCounts[piece.Size]++;
            RecordStore.Instance.WithoutSync(() => RecordStore.Instance.InTransaction(() =>
            {
                PlayerMissionAPI.AddProgressByKey(MissionKeys.MiniGameCreateCharaCount, new(MiniGameId, piece.Size));
                MiniGameMissionAPI.AddProgressByKey(MissionKeys.MiniGameCreateCharaCount, new(MiniGameId, piece.Size), 1);
            }));
        }
        _pieceMerged.OnNext(piece);
    }

    /// <summary>The score for a merge that creates a piece of this size.</summary>
    public static int ScoreOf(int size) => (size - 1) * size / 2;

    /// <summary>Ends the game. Several pieces may report that they are above the line; only the first report counts.</summary>
    void Finish()
    {
        if (_isFinished) return;
        var result = new MergeResultDto(MiniGameId, BestScore < _score.Value, _score.Value, BestScore, _mergeCounts, _totalMerges);
        var now = TimeUtility.NowSeconds;
        RecordStore.Instance.InTransaction(() =>
        {
            Save(MiniGameId, _record.DailyPlayCount + 1, _record.TotalPlayCount + 1, now, now,
                Math.Max(result.BestScore, result.CurrentScore));
            CountMissions(result);
        });
        // Not before: if saving fails, the player can go on playing, or leave.
        SetState(MergeGameState.Result);
        _isFinished = true;
        SendLogs(result);
        Analytics.MiniGamePlay(MiniGameId, 0);
        _gameFinished.OnNext(result);
    }

    static void CountMissions(MergeResultDto result)
    {
        PlayerMissionAPI.AddProgressByKey(MissionKeys.MiniGamePlayCount);
        MiniGameMissionAPI.AddProgressByKey(MissionKeys.MiniGamePlayCount, result.MiniGameId, 1);
        MiniGameMissionAPI.AddProgressByKey(MissionKeys.MiniGameMergeMaxCount, new(result.MiniGameId, Fourth: result.TotalMergeCount), 1);
        foreach (var (size, count) in result.MergeCounts)
            MiniGameMissionAPI.AddProgressByKey(MissionKeys.MiniGameCreateCharaMaxCount, new(result.MiniGameId, size, Fourth: count), 1);
        MiniGameMissionAPI.AddProgressByKey(MissionKeys.MiniGameMaxScore, result.MiniGameId, result.CurrentScore);
    }

    static void SendLogs(MergeResultDto result)
    {
        ActionLog.Send(ActionLogType.MiniGameMergeCount,
            $"{result.MiniGameId},{string.Join('.', result.MergeCounts.Values)},{result.TotalMergeCount}");
        if (result.IsBestScoreUpdated)
            ActionLog.Send(ActionLogType.MiniGameBestScoreUpdate, $"{result.MiniGameId},{result.BestScore},{result.CurrentScore}");
    }
}
