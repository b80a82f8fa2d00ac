namespace Ostra.Stores;

/// <summary>The rewards of missions that were received together.</summary>
/// <param name="Failure">The error message to show if some rewards couldn't be received, or null.</param>
public sealed record ReceivedMissionRewards(IReadOnlyList<RewardItemDto> Items, (string Title, string Message)? Failure)
{
    /// <summary>The missions whose reward the player has now, including those received in an earlier try.</summary>
    public IReadOnlyList<MissionItemDto> Missions { get; init; } = [];

    public static ReceivedMissionRewards None { get; } = new([], null);
}
