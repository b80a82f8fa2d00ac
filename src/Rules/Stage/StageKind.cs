using Ostra.InGame;
using Ostra.InGame.Define.Parameter;
using Shared.Extension;

namespace Ostra;

/// <summary>
/// What differs between the types of stages: where a stage is in the master data, where its results
/// are stored, and what it gives. Used by battles, skips and popups. Has no state of its own.
/// </summary>
public abstract class StageKind
{
    static readonly StageKind[] Kinds = [new NoStages(), new NormalStages(), new TrainingStages(), new MarathonStages(), new RaidStages(),
        new SpecialStages(), new IdleStages()];

    public static StageKind Of(StageType type) => Kinds[(int)type];

    /// <summary>The event whose points the player gets for clearing such a stage.</summary>
    public virtual EventKind Event => EventKind.None;

    /// <summary>Whether the stage's event or series is open now; true for other stages. Ignores whether the player has unlocked it.</summary>
    public virtual bool IsOpen(StageKey key) => true;

    /// <summary>Records that the player is at this stage now.</summary>
    public virtual void Enter(StageKey key) { }

    /// <summary>Returns null if the master data doesn't have the stage, or not at this level.</summary>
    public abstract IStageData? FindRow(StageKey key);

    /// <summary>Returns everything that is fixed about the stage before it is played, such as its board and enemies.</summary>
    public virtual StageParameter BuildParameter(StageKey key) => StageMasterAPI.BuildFromStageRow(FindRow(key), withEnemies: true);

    /// <summary>Returns null if there is no record of the stage yet. Some types of stages have one even while they are locked.</summary>
    public abstract StageBest? FindBest(StageKey key);

    /// <param name="movesUsed">Null if the stage was skipped.</param>
    public abstract void RecordClear(StageKey key, ScoreRank rank, long score, int? movesUsed = null);

    /// <summary>Returns all rewards of this kind. Of the temporary ones, the stage gives only those that pass <see cref="GivesInTerm"/>.</summary>
    public abstract IReadOnlyList<IStageRewardDetail> ListRewards(StageKey key, StageRewardKind kind);

    /// <summary>Returns the rewards that the player can get now, for lists.</summary>
    public virtual IReadOnlyList<StageRewardDto> PreviewRewards(StageKey key)
    {
        var best = FindBest(key) ?? default;
        var kinds = StageRewardLines.KindsLeft(best.ClearCount, best.HasRankReward, StatusAPI.IsTutorialFinished());
        return StageRewardLines.Preview(kinds,
            kind => [.. ListRewards(key, kind).Where(row => kind != StageRewardKind.Term || GivesInTerm((ItemType)row.Type))]);
    }

    /// <summary>Draws the rewards of this kind that the player receives. For temporary ones, call <see cref="DrawTermRewards"/>.</summary>
    /// <param name="boost">The boost of a training stage. It adds the rewards whose drop type is not higher than `DropType`.</param>
    public abstract IReadOnlyList<IStageRewardDetail> DrawRewards(StageKey key, StageRewardKind kind,
        (TrainingBoostKind Kind, int DropType) boost = default);

    /// <summary>Whether this type of stage gives the item when it is a temporary reward of all stages.</summary>
    public virtual bool GivesInTerm(ItemType item) => true;

    /// <param name="canCollect">Whether the player can get items of the collecting event now.</param>
    public IReadOnlyList<IStageRewardDetail> DrawTermRewards(bool canCollect)
    {
        if (!StatusAPI.IsTutorialFinished()) return [];
        return StageRewardMasterAPI.DrawTermRewards()
            .FindAll(row => GivesInTerm((ItemType)row.Type) && (canCollect || row.Type != (int)ItemType.CollectingItem));
    }

    /// <summary>Returns the event's points for clearing the stage once.</summary>
    /// <param name="damage">The score of this battle, which counts as damage in a raid.</param>
    /// <param name="bonusRate">The bonus of the motorcycle and, in a battle, of keepsakes; 0.25 is 25 % more.</param>
    public virtual int ClearPoints(StageKey key, ScoreRank rank, long damage, float bonusRate) => 0;

    /// <summary>The factor by which the event's bonus couriers increase each score.</summary>
    public virtual float ScoreRate(StageKey key) => 1;

    /// <summary>Score for the clear itself.</summary>
    public virtual long ClearBonusScore(StageKey key) => 0;

    /// <summary>Returns the levels of the boss of a marathon or idle event in ascending order. Empty for other stages.</summary>
    public virtual IReadOnlyList<int> ListLevels(StageKey key) => [];

    /// <summary>Returns the highest level that the player can play.</summary>
    public virtual int HighestLevel(StageKey key) => ListLevels(key) is [.., var last] ? last : 0;

    /// <summary>How many percent more event points this level gives.</summary>
    public virtual float LevelBonusPercent(StageKey key) => 0;

    /// <summary>The bonus score for the boss's level that the result screen of an event shows.</summary>
    public virtual int LevelBonusScore(StageKey key) => (int)ClearBonusScore(key);

    /// <summary>The number and the label of the boss's level, for display.</summary>
    public virtual (int Number, string Label) BossLevel(StageKey key) => (0, "");

    /// <summary>The id of the stage's special design and sounds; 0 for none.</summary>
    public virtual int LimitedEditionId(StageKey key) => 0;

    /// <summary>Limits a score to what fits into the record's column.</summary>
    protected static int ToIntScore(long score) => (int)Math.Min(score, int.MaxValue);

    /// <param name="basePoint">A number as text. Null or empty counts as 0.</param>
    /// <param name="bossPercent">The bonus for the level of a boss, in percent.</param>
    protected static int CalcPoints(string? basePoint, float rankRate, float bossPercent, float bonusRate) =>
        (int)Math.Round((double)((1 + bonusRate) * ((1 + bossPercent / 100) * (rankRate * basePoint.ToInt()))), MidpointRounding.ToEven);

    sealed class NoStages : StageKind
    {
        public override IStageData? FindRow(StageKey key) => null;
        public override StageBest? FindBest(StageKey key) => null;
        public override void RecordClear(StageKey key, ScoreRank rank, long score, int? movesUsed = null) { }
        public override IReadOnlyList<IStageRewardDetail> ListRewards(StageKey key, StageRewardKind kind) => [];
        public override IReadOnlyList<IStageRewardDetail> DrawRewards(StageKey key, StageRewardKind kind,
            (TrainingBoostKind Kind, int DropType) boost = default) => [];
        public override bool GivesInTerm(ItemType item) => false;
    }
}
