/*
 * Names how far PlayDataReducer has got and where it failed.
 */
namespace Ostra;

/// <summary>
/// Stored by name and compared by number, so keep the names, and number the stages in the order
/// they run.
/// </summary>
public enum ReduceState
{
    Uncensored = 0, ReducedBoxGachaHistory = 1, ReducedGachaHistory = 2, ReducedMarathonStage = 3,
    ReducedEventPassReward = 4, Complete = 5
}

/// <summary>Where the reduction of old rows failed.</summary>
public enum ReduceErrorKind
{
    /// <summary>
    /// From 2 on, each value is that of its ReduceState plus 1, which PlayDataReducer relies on.
    /// </summary>
    Unknown = 0, Validate = 1, ReduceBoxGachaHistory = 2, ReduceGachaHistory = 3, ReduceMarathonStage = 4,
    ReduceEventPassReward = 5
}

public sealed class AccumulatePlayDataReduceException(ReduceErrorKind kind, string message, Exception? inner = null)
    : Exception($"AccumulatePlayDataReduceException: {kind}, {message}", inner)
{
    public ReduceErrorKind Kind { get; } = kind;
}
