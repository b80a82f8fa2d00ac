namespace Ostra;

/// <summary>Whether a pass is held and until when.</summary>
public readonly record struct PassPeriodState(DateTime EndAt)
{
    public bool HasPass { get; } = true;
    public bool IsActive => HasPass && !TimeUtility.HasReached(EndAt);
}
