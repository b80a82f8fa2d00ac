namespace Ostra;

/// <summary>Why a stage gives a reward.</summary>
public enum StageRewardKind { None = 0, Common = 1, First = 2, Rank = 3, Term = 4 }

public static class StageRewardTypePriority
{
    /// <summary>Lists of rewards show the highest first.</summary>
    public static int Priority(this StageRewardKind kind) => kind switch
    {
        StageRewardKind.First => 4,
        StageRewardKind.Rank => 3,
        StageRewardKind.Term => 2,
        StageRewardKind.Common => 1,
        _ => 0,
    };
}
