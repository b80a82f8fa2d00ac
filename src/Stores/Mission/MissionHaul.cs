namespace Ostra.Stores;

/// <summary>What missions have given in one go.</summary>
/// <param name="Failure">What to tell the player when some of it didn't come.</param>
public sealed record MissionHaul(IReadOnlyList<RewardItemDto> Items, (string Title, string Message)? Failure)
{
    public static MissionHaul None { get; } = new([], null);
}
