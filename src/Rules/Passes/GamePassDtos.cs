namespace Ostra;

/// <summary>One page of a pass: its rewards at each level, and the player's progress.</summary>
public interface IGamePassViewDto
{
    GamePassType PassType { get; }
    int DetailId { get; }
    string HeaderBannerPath { get; }
    /// <summary>The rewards of the levels that have been reached. Without a premium track, only the free ones.</summary>
    IReadOnlyList<GamePassRewardEntity> PageLevels { get; }
    IReadOnlyList<IReadOnlyList<GamePassRewardEntity>> DivisionLevelGroups { get; }
    IReadOnlyList<IReadOnlyList<PlayerGamePassRewardRecord>> DivisionRewardGroups { get; }
    int IapId { get; }
    int PremiumPrice { get; }
    bool IsPremium { get; }
    int CurrentLevel { get; }
}

/// <param name="CurrentLevel">The sum of the levels of all looks that the player has of this courier.</param>
public sealed record CharaTrainingPassViewDto(GamePassType PassType, int DetailId, string HeaderBannerPath,
    IReadOnlyList<GamePassRewardEntity> PageLevels,
    IReadOnlyList<IReadOnlyList<GamePassRewardEntity>> DivisionLevelGroups,
    IReadOnlyList<IReadOnlyList<PlayerGamePassRewardRecord>> DivisionRewardGroups,
    int IapId, int PremiumPrice, string PassName, IReadOnlyList<CharacterEntity> TargetCharacterMasters,
    IReadOnlyList<PlayerCharacterInventoryRecord> TargetCharacters, int CurrentLevel, bool IsPremium) : IGamePassViewDto;
