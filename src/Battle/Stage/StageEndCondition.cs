namespace Ostra.InGame;

/// <summary>Decides when a stage is won or lost. The board asks after every move.</summary>
public interface StageEndCondition
{
    /// <summary>Whether the stage is won. Once true, it stays so.</summary>
    bool IsCleared { get; }
    bool IsFailed { get; }
    /// <summary>Whether the stage ends without a move bonus.</summary>
    bool SkipsMoveBonus { get; }
}
