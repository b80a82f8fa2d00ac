namespace Ostra.Stores;

/// <summary>What missions have given in one go.</summary>
/// <param name="Failure">What to tell the player when some of it didn't come.</param>
public sealed record MissionHaul(IReadOnlyList<RewardItemDto> Items, (string Title, string Message)? Failure)
{
    /// <summary>Those whose reward the player has now, also from an earlier try.</summary>
    public IReadOnlyList<MissionItemDto> Missions { get; init; } = [];

    public static MissionHaul None { get; } = new([], null);
}
