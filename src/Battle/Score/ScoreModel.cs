namespace Ostra.InGame;

/// <summary>
/// Turns destroyed pieces into score, which is also the damage to the enemies, and counts what the result and the
/// missions ask for.
/// </summary>
public sealed class ScoreModel : InGameModel<ScoreModel>
{
    readonly ReactiveProperty<long> _score = new();
    readonly ReactiveProperty<int> _chain = new();
    readonly Subject<MatchRecord> _matchScored = new();
    readonly Subject<Unit> _initialized = new();
    readonly Dictionary<PieceColor, int> _colorRemoveCounts = [];
    readonly Dictionary<PieceType, int> _specialRemoveCounts = [], _pieceTypeRemoveCounts = [];
    readonly Dictionary<int, int> _skillUseCounts = [];
    /// <summary>The matches of this move, and those among them whose score isn't known yet.</summary>
    readonly List<MatchRecord> _matches = [], _pendingMatches = [];
    StageSetup _setup = new();
    long _moveBonusPerMove;

    public ScoreModel()
    {
        BindToActiveScene();
        var bus = EventBus.Instance;
        bus.Register<PieceDestroyedMessage>(OnPieceDestroyed);
        bus.Register<LargePieceDestroyedMessage>(m => Count(_pieceTypeRemoveCounts, m.Piece.Type));
        bus.Register<PieceStatusDamageMessage>(_ => Count(_pieceTypeRemoveCounts, PieceType.None));
        bus.Register<AddScoreMessage>(m => AddScore(m.Score));
        bus.Register<MatchesFoundMessage>(OnMatchesFound);
        bus.Register<TurnEndMessage>(_ => ResetChain());
        bus.Register<InGameInitializeMessage>(OnInitialize);
        bus.Register<ChainEndMessage>(_ => ResetChain());
    }

    public InGameModelKind Kind => InGameModelKind.Score;
    public ReadOnlyReactiveProperty<long> Score => _score;
    public ScoreRank Rank { get; private set; } = ScoreRank.D;
    /// <summary>The combo: how often in this move matches or effects have changed the board, so that pieces could fall.</summary>
    public ReadOnlyReactiveProperty<int> Chain => _chain;
    public int MaxChain { get; private set; }
    public long MoveScore { get; private set; }
    public long MaxMoveScore { get; private set; }

    /// <summary>What the running event multiplies scores by.</summary>
    public float ScoreRate { get; private set; } = 1;
    /// <summary>What an event adds for the clear itself.</summary>
    public long ClearBonusScore { get; private set; }

    public IReadOnlyDictionary<PieceColor, int> ColorRemoveCounts => _colorRemoveCounts;
    public IReadOnlyDictionary<PieceType, int> SpecialRemoveCounts => _specialRemoveCounts;
    /// <summary>Obstacles that were smashed. Broken chains are counted under <see cref="PieceType.None"/>.</summary>
    public IReadOnlyDictionary<PieceType, int> PieceTypeRemoveCounts => _pieceTypeRemoveCounts;
    /// <summary>How often skills that change pieces were used, by the id of their master row.</summary>
    public IReadOnlyDictionary<int, int> SkillUseCounts => _skillUseCounts;

    public Observable<MatchRecord> MatchScored => _matchScored;
    public Observable<Unit> Initialized => _initialized;

    public long RankScoreOf(ScoreRank rank) => _setup.RankScores.GetValueOrDefault(rank);

    void OnInitialize(InGameInitializeMessage message)
    {
        _setup = message.Setup;
        _score.Value = 0;
        _colorRemoveCounts.Clear();
        _specialRemoveCounts.Clear();
        _pieceTypeRemoveCounts.Clear();
        _skillUseCounts.Clear();
        MaxChain = 0;
        MaxMoveScore = _moveBonusPerMove = 0;
        ScoreRate = StageKind.Of(_setup.StageType).ScoreRate(_setup.Key);
        ClearBonusScore = StageKind.Of(_setup.StageType).ClearBonusScore(_setup.Key);
        ResetChain();
        UpdateRank();
        EventBus.Instance.Publish(new ModelReadyMessage(Kind));
        _initialized.OnNext(Unit.Default);
    }

    void ResetChain()
    {
        _matches.Clear();
        _pendingMatches.Clear();
        _chain.Value = 0;
        MoveScore = 0;
    }

    void OnMatchesFound(MatchesFoundMessage message)
    {
        _matches.AddRange(message.Matches);
        _pendingMatches.AddRange(message.Matches);
        _chain.Value++;
        MaxChain = Math.Max(MaxChain, _chain.Value);
    }

    void AddScore(long score)
    {
        _score.Value += score;
        UpdateRank();
    }

    void UpdateRank()
    {
        Rank = ScoreRank.D;
        for (var rank = ScoreRank.S; rank > ScoreRank.D; rank--)
        {
            if (_score.Value < RankScoreOf(rank)) continue;
            Rank = rank;
            return;
        }
    }

    void OnPieceDestroyed(PieceDestroyedMessage message)
    {
        var (piece, position) = message;
        // Pieces that were replaced or have left through a warp don't count as removed by the player. Clovers at their exit do.
        if (piece.IsForceDeleted && piece.Type != PieceType.Fall)
        {
            CountSkillUse(piece);
            return;
        }
        if (BoardModel.Instance.IsFinished) return;

        CountRemoval(piece);
        // Searches all matches, not only the pending ones: every piece of a large match gets the bonus.
        var matchCount = _matches.Find(match => match.Contains(piece))?.Pieces.Count ?? 0;
        var typeRate = _setup.PieceTypeScoreBonus.GetValueOrDefault(piece.Type, 1);
        var score = (long)MathF.Floor(EnemyRateOf(piece) * BaseScoreOf(piece, matchCount) * typeRate * ScoreRate);

        MoveScore += score;
        MaxMoveScore = Math.Max(MaxMoveScore, MoveScore);
        _score.Value += score;
        if (_pendingMatches.Find(match => match.Contains(piece)) is { } match)
        {
            match.Score = score;
            _matchScored.OnNext(match);
            _pendingMatches.Remove(match);
        }
        EventBus.Instance.Publish(new PieceDamageMessage(piece, position, score, _chain.Value));
        UpdateRank();
    }

    int BaseScoreOf(PieceModel piece, int matchCount)
    {
        var party = PartyModel.Instance;
        var score = party.SkillDeckBonus.BonusScore(piece);
        foreach (var character in party.Party) score += character.PieceScore(piece, matchCount, _chain.Value);
        return score;
    }

    /// <summary>
    /// Returns the factor for a piece's score: 0 if the boss is immune to such pieces (VoidPieces), <see cref="EnemyModel.WeakRate"/> or more
    /// if it is weak to them (WeakPieces), otherwise 1. Buffs of the boss can cancel the immunity and the weakness.
    /// </summary>
    float EnemyRateOf(PieceModel piece)
    {
        EnemyModel? boss = null;
        foreach (var enemy in _setup.Enemies)
        {
            if (!enemy.IsBoss) continue;
            boss = enemy;
            break;
        }
        if (boss is null) return 1;
        var data = new PieceData(piece.Color, piece.Type);
        if (boss.VoidPieces.Contains(data) && !boss.HasBuff(BuffType.VoidSeal)) return 0;
        if (!boss.WeakPieces.Contains(data) || boss.HasBuff(BuffType.WeakGuard)) return 1;
        return boss.WeakRate * (1 + _setup.WeakPieceScoreBonus);
    }

    void CountRemoval(PieceModel piece)
    {
        if (piece.Color != PieceColor.None) Count(_colorRemoveCounts, piece.Color);
        if (InGameConst.FirePieceTypes.Contains(piece.Type) || InGameConst.KickPieceTypes.Contains(piece.Type)
            || InGameConst.PunchPieceTypes.Contains(piece.Type))
            Count(_specialRemoveCounts, piece.Type);
        else if (InGameConst.TrapPieceTypes.Contains(piece.Type)) Count(_pieceTypeRemoveCounts, piece.Type);
        CountSkillUse(piece);
    }

    void CountSkillUse(PieceModel piece)
    {
        if (piece is SkillPieceModel { ChangesPieces: true, FirstMainSkill: { } skill } and not RemainingSkillPieceModel)
            Count(_skillUseCounts, skill.Record.Id);
    }

    static void Count<T>(Dictionary<T, int> counts, T key) where T : notnull => counts[key] = counts.GetValueOrDefault(key) + 1;

    /// <summary>Adds the score for one move that was left over.</summary>
    public void AddMoveBonus()
    {
        if (_moveBonusPerMove == 0)
        {
            var prefix = _setup.StageType == StageType.Marathon ? "event_" : "";
            var percentage = InGameParameter.Get(prefix + "move_bonus_score_percentage", 0);
            var parts = PartyModel.Instance.Party.Sum(character => character.AveragePower);
            _moveBonusPerMove = (long)MathF.Round(percentage * parts / 100);
        }
        MoveScore += _moveBonusPerMove;
        AddScore(_moveBonusPerMove);
    }
}
