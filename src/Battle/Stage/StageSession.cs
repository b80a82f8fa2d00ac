namespace Ostra.InGame;

/// <summary>
/// The running stage as a whole: it starts the board, knows when the stage is won or lost, and leads back to where the
/// stage was chosen. Results read what the clear brought.
/// </summary>
public sealed partial class StageSession : InGameModel<StageSession>
{
    public StageSession()
    {
        BindToActiveScene();
        EventBus.Instance.Register<InGameInitializeMessage>(StartStage);
    }

    public StageSetup Setup { get; private set; } = new();
    /// <summary>The stage's row; none for a raid, and for a stage that master data doesn't know.</summary>
    public IStageData? StageMaster { get; private set; }
    /// <summary>Experience that the player gains by a clear.</summary>
    public int GainedExp => StageMaster?.UserExp ?? 0;

    void StartStage(InGameInitializeMessage message)
    {
        Setup = message.Setup;
        StageMaster = StageMasterFor(Setup.StageType, Setup.StageId);
        var moves = BoardModel.Instance.RemainingMoves;
        var enemies = EnemyManager.Instance.Enemies;
        StageEndCondition condition = Setup.Enemies.Any(enemy => enemy.IsBoss)
            ? new BossEndCondition(moves, enemies) : new TargetEndCondition(moves, enemies);
        EventBus.Instance.Publish(new BoardStartMessage(Setup, condition, message.Seed, message.ShuffleOnStart, IsBoardLocked: false, StageMaster));
    }

    public static IStageData? StageMasterFor(StageType type, int stageId)
    {
        var rows = DataContainers.Instance;
        var host = StageHost.Current;
        return type switch
        {
            StageType.Normal => StageMasterAPI.GetMapStage(stageId),
            StageType.Training => rows.TrainingStage.TrainingStageDetailList?.Find(row => row.TrainingStageDetailId == stageId),
            StageType.Special => rows.TrainingStage.SpecialStageDetailList?.Find(row => row.SpecialStageDetailId == stageId),
            StageType.Marathon => rows.Marathon.MarathonStageList?.Find(row => row.MarathonId == host.MarathonId && row.MarathonStageId == stageId),
            StageType.Idle => (IStageData?)rows.Idle.IdleBattleStageNormalList?.Find(row => row.StageId == stageId && row.StageLevel == host.IdleStageLevel)
                ?? rows.Idle.IdleBattleStageLimitedList?.Find(row => row.StageId == stageId && row.StageLevel == host.IdleStageLevel),
            _ => null,
        };
    }
}
