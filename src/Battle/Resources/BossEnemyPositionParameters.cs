namespace Ostra.InGame;

/// <summary>Height and size of the bosses that don't fit the usual place.</summary>
public sealed class BossEnemyPositionParameters : IViewSetting
{
    public const string Path = "ViewSettings/InGameEnemySettings/BossEnemyPositionParameters";

    public List<BossEnemyPositionParameter> Parameters { get; init; } = [];
}

/// <param name="ResourceId">Key of the boss's character.</param>
public sealed record BossEnemyPositionParameter(string ResourceId = "ch_000_000", float BossPositionY = -1.55f, float Scale = 0.55f);
