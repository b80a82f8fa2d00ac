namespace Ostra.Taps;

/// <summary>Lets hours pass while the player is away.</summary>
sealed class PlayersClock : TimeProvider
{
    public TimeSpan Ahead { get; set; }

    public override DateTimeOffset GetUtcNow() => System.GetUtcNow() + Ahead;
}
