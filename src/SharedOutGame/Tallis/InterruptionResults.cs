using SharedOutGame.Common;

namespace SharedOutGame.Tallis;

/// <summary>Whether the player may go on, and if not, why.</summary>
public interface IInterruptionResult
{
    bool IsInterrupted { get; }
}

public sealed class NoInterruption : IInterruptionResult
{
    public static readonly NoInterruption Instance = new();
    public bool IsInterrupted => false;
}

public sealed record MaintenanceInterruption(MaintenanceType MaintenanceType, string MaintenanceWording) : IInterruptionResult
{
    public bool IsInterrupted => true;
}

/// <param name="Version">The running version, which is too old.</param>
public sealed record UpdateRequiredInterruption(AppVersion Version) : IInterruptionResult
{
    public bool IsInterrupted => true;
}

public sealed record DateChangedInterruption : IInterruptionResult
{
    public bool IsInterrupted => true;
}

public sealed record BannedInterruption(string Id) : IInterruptionResult
{
    public bool IsInterrupted => true;
}
