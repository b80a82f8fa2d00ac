using Shared.Audio;

namespace Ostra.InGame;

/// <summary>
/// The running stage as a whole: it starts the board, sets how the stage is won or lost, saves a clear, and leads back to where the
/// stage was chosen. Results read what the clear brought.
/// </summary>
public sealed partial class StageSession : InGameModel<StageSession>
{
    internal static readonly string[] Music = [SoundCatalogue.Group.Bgm.Bgs1, SoundCatalogue.Group.Bgm.Bgs2];

    public StageSession()
    {
        BindToActiveScene();
        var bus = EventBus.Instance;
        bus.Register<InGameInitializeMessage>(StartStage);
        bus.Register<ResultClosedMessage>(_ => Leave());
        bus.Register<StageClearedMessage>(_ => _isFirstClear = FindBest() is { ClearCount: <= 0 });
        bus.RegisterAsync<StageClearSequenceMessage>(FinishClearAsync);
    }

    public StageSetup Setup { get; private set; } = new();
    /// <summary>The stage's row; null for a stage that master data doesn't know.</summary>
    public IStageData? StageMaster { get; private set; }
    /// <summary>Experience that the player gains by a clear.</summary>
    public int GainedExp => StageMaster?.UserExp ?? 0;
    /// <summary>The experience that each level needs, from the player's current one to the first that isn't reached; empty at the last level.</summary>
    public IReadOnlyList<int> ExpSteps { get; private set; } = [];

    void StartStage(InGameInitializeMessage message)
    {
        _ = StageRecorder.Instance;
        LastInGameStateAPI.SetTouchAndNote(true, "");
        Setup = message.Setup;
        StageMaster = StageKind.Of(Setup.StageType).FindRow(Setup.Key);
        var level = StatusAPI.GetLevel();
        ExpSteps = level < UserLevelMasterAPI.GetLevelCap()
            ? UserLevelMasterAPI.GetNeedExpsBetween(level, (long)StatusAPI.GetExp() + GainedExp) : [];

        var moves = BoardModel.Instance.RemainingMoves;
        var enemies = EnemyManager.Instance.Enemies;
        StageEndCondition condition = Setup.Enemies.Any(enemy => enemy.IsBoss)
            ? new BossEndCondition(moves, enemies) : new TargetEndCondition(moves, enemies);

        if (Setup.StageType is StageType.Normal or StageType.Training or StageType.Marathon or StageType.Special)
        {
            StageMissions.CountPlay(Occasion);
            StageMissions.CountPlayedCharacters(Team);
        }
        EventRankings.Enter(StageKind.Of(Setup.StageType).Event, Setup.Key.EventId);
        StatusAPI.IncrementStagePlayCount();
        EventBus.Instance.Publish(new BoardStartMessage(Setup, condition, message.Seed, message.ShuffleOnStart, IsBoardLocked: false,
            StageMaster));
    }

    void Leave()
    {
        Input.MultiTouch = true;
        foreach (var group in Music) AudioMixerOperator.Instance.Stop(group);
        EventBus.Instance.Publish(new GameSpeedMessage());
        StageHost.Current.Leave(new(Setup.Key, BoardModel.Instance.IsMoveBonus, _isRankUp));
    }

    PlayedStage Occasion => new(Setup.Key, Setup.StageType == StageType.Idle
        ? IdleStageAPI.GetStage(Setup.Key.EventId, Setup.StageId)?.StageType == (int)IdleCourseKind.BossStage
        : Setup.StageParameter.Type == StageBattleKind.Boss);

    /// <summary>The couriers that started the stage.</summary>
    List<CharacterEntity> Team =>
        [.. (Setup.Party?.ActiveDeck ?? []).Select(character => character.CharacterMaster).OfType<CharacterEntity>()];
}
