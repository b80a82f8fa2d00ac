using Ostra.InGame;
using Ostra.InGame.Define.Parameter;
using Shared.Extension;

namespace Ostra;

/// <summary>
/// What the kinds of stages have each in their own way: where a stage stands in the master data, where its results are kept, what
/// it gives. Battles, skips and popups ask here. It keeps nothing itself.
/// </summary>
public abstract class StageKind
{
    static readonly StageKind[] Kinds = [new NoStages(), new NormalStages(), new TrainingStages(), new MarathonStages(), new RaidStages(),
        new SpecialStages(), new IdleStages()];

    public static StageKind Of(StageType type) => Kinds[(int)type];

    /// <summary>The event whose points its clears bring.</summary>
    public virtual EventKind Event => EventKind.None;

    /// <summary>Events end.</summary>
    public virtual bool IsOpen(StageKey key) => true;

    /// <summary>The player sets out, and will be found here afterwards.</summary>
    public virtual void Enter(StageKey key) { }

    /// <summary>None when the master data doesn't know the stage, or not at this level.</summary>
    public abstract IStageData? FindRow(StageKey key);

    /// <summary>What is played.</summary>
    public virtual StageParameter BuildParameter(StageKey key) => StageMasterAPI.BuildFromStageRow(FindRow(key), withEnemies: true);

    /// <summary>None before the player has been there.</summary>
    public abstract StageBest? FindBest(StageKey key);

    /// <param name="movesUsed">None for a stage that was skipped.</param>
    public abstract void RecordClear(StageKey key, ScoreRank rank, long score, int? movesUsed = null);

    /// <summary>All that it can give on this occasion.</summary>
    public abstract IReadOnlyList<IStageRewardDetail> ListRewards(StageKey key, StageRewardKind kind);

    /// <summary>What it gives now, as lists show it.</summary>
    public virtual IReadOnlyList<StageRewardDto> PreviewRewards(StageKey key)
    {
        var best = FindBest(key) ?? default;
        return StageRewardLines.Preview(StageRewardLines.KindsLeft(best.ClearCount, best.HasRankReward, StatusAPI.IsTutorialFinished()),
            kind => [.. ListRewards(key, kind).Where(row => kind != StageRewardKind.Term || GivesInTerm((ItemType)row.Type))]);
    }

    /// <summary>What the player receives now.</summary>
    /// <param name="boost">Of the training; it reaches rewards up to its drop type.</param>
    public abstract IReadOnlyList<IStageRewardDetail> DrawRewards(StageKey key, StageRewardKind kind,
        (TrainingBoostKind Kind, int DropType) boost = default);

    /// <summary>Whether this comes along where every stage gives it for a while.</summary>
    public virtual bool GivesInTerm(ItemType item) => true;

    /// <param name="canCollect">The event for which things are collected takes them now.</param>
    public IReadOnlyList<IStageRewardDetail> DrawTermRewards(bool canCollect) => !StatusAPI.IsTutorialFinished() ? []
        : StageRewardMasterAPI.DrawTermRewards()
            .FindAll(row => GivesInTerm((ItemType)row.Type) && (canCollect || row.Type != (int)ItemType.CollectingItem));

    /// <summary>The event's points for one clear.</summary>
    /// <param name="damage">The score of this battle.</param>
    /// <param name="bonusRate">Of the motorcycle; 0.25 is 25 % more.</param>
    public virtual int ClearPoints(StageKey key, ScoreRank rank, long damage, float bonusRate) => 0;

    /// <summary>What the event's couriers make of each score.</summary>
    public virtual float ScoreRate(StageKey key) => 1;

    /// <summary>Score for the clear itself.</summary>
    public virtual long ClearBonusScore(StageKey key) => 0;

    /// <summary>The levels of an event's boss, from the lowest; none for other stages.</summary>
    public virtual IReadOnlyList<int> ListLevels(StageKey key) => [];

    /// <summary>Up to which the player may dare it.</summary>
    public virtual int HighestLevel(StageKey key) => ListLevels(key) is [.., var last] ? last : 0;

    /// <summary>How much more of the event's points this level brings.</summary>
    public virtual float LevelBonusPercent(StageKey key) => 0;

    /// <summary>What this level adds to the score of the result.</summary>
    public virtual int LevelBonusScore(StageKey key) => (int)ClearBonusScore(key);

    /// <summary>With which number and words its boss is announced.</summary>
    public virtual (int Number, string Label) BossLevel(StageKey key) => (0, "");

    /// <summary>Key of the stage's own looks and sounds; 0 for none.</summary>
    public virtual int LimitedEditionId(StageKey key) => 0;

    /// <summary>The record's columns hold no more.</summary>
    protected static int Cap(long score) => (int)Math.Min(score, int.MaxValue);

    /// <param name="basePoint">A number as text; nothing counts as 0.</param>
    /// <param name="bossPercent">More for a boss of a higher level.</param>
    protected static int Points(string? basePoint, float rankRate, float bossPercent, float bonusRate) =>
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
