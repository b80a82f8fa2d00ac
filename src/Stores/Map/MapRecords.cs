using Ostra.InGame.Define.Parameter;

namespace Ostra.Stores;

/// <param name="AreaNumber">The number of the area within its lap, starting at 1.</param>
public sealed record MapAreaTitle(int AreaNumber, string AreaName, string MapName);

/// <summary>The player's progress on the current map, and the stories and celebrations that are still to be shown.</summary>
/// <param name="FrontierStageId">The player's current stage on this map: the one unlocked or started last.</param>
/// <param name="CountryOpeningPending">Whether the player is in this country for the first time.</param>
/// <param name="StoryPath">Empty if there is no story to show.</param>
/// <param name="NextLapFirstStageId">0 if there is no further lap.</param>
/// <param name="CountryNewlyOpened">Whether a country has opened that the player hasn't been told about yet.</param>
public sealed record MapProgressInfo(
    int AreaId, int ResourceAreaId, int ResourceMapId, int CurrentStageId, int FrontierStageId, int LeaderCharacterId,
    bool CountryOpeningPending, bool StartStoryPending, bool MapClearStoryPending, bool AreaCleared, bool LapCleared, string StoryPath,
    int Lap, bool HasNextLap, int NextLapFirstStageId, CountryType Country, int MapId, bool CountryNewlyOpened)
{
    public int NextLap => Lap + 1;
}

/// <summary>Everything that the details of a stage show.</summary>
/// <param name="Skippable">Whether the stage can be cleared with skip tickets once the player has reached rank S.</param>
public sealed record MapStageDetail(
    StageParameter Stage, MapNode Node, string Title, int Stamina, IReadOnlyList<StageRewardDto> Rewards, bool Skippable, int SkipTickets);

/// <summary>The maps of a lap by area, as far as the player has come.</summary>
/// <param name="AreaCount">The number of areas in the whole lap.</param>
public sealed record AreaSelectData(
    CountryType Country, int Lap, IReadOnlyList<int> PlayedLaps, int AreaCount, int FirstUnclearedAreaIndex, IReadOnlyList<AreaEntry> Areas,
    int CurrentAreaIndex, bool CountryOpened);

/// <param name="ClearedMapCount">The number of cleared maps before the first uncleared one.</param>
/// <param name="Maps">The maps that the player has reached.</param>
/// <param name="ResourceMapIds">The resource ids of all maps in the area.</param>
public sealed record AreaEntry(
    int Index, int AreaId, int ResourceAreaId, string AreaName, int ClearedMapCount, int MapCount, IReadOnlyList<MapEntry> Maps,
    IReadOnlyList<int> ResourceMapIds)
{
    public int Number => Index + 1;
}

/// <param name="AllSecretsS">Whether the bonus stages are cleared with the highest rank.</param>
public sealed record MapEntry(
    int Number, string MapName, int ResourceMapId, bool IsCurrentMap, int StageCount, int ClearedCount, int SRankCount, int SecretCount,
    bool AllSecretsS, int FrontierStageId, bool Reached = true);

/// <summary>An area of a country that lists all its maps, also those not reached yet.</summary>
public sealed record AbroadAreaEntry(int Lap, CountryType Country, int AreaId, string AreaName, IReadOnlyList<AbroadMapEntry> Maps,
    IReadOnlyList<int> PlayedLaps);

/// <param name="BossCharacterId">0 for a map without a boss.</param>
public sealed record AbroadMapEntry(
    int BossCharacterId, int BossStageId, string MapName, int StageCount, int ClearedCount, int SRankCount, bool IsNew, bool IsLocked,
    bool AllSecretsS)
{
    /// <summary>Creates a placeholder for a map that isn't out yet.</summary>
    public AbroadMapEntry(int bossStageId, bool isComingSoon) : this(0, bossStageId, "", 0, 0, 0, false, false, false) =>
        IsComingSoon = isComingSoon;

    public bool IsComingSoon { get; }
}

public sealed record AbroadAreaSelect(int CurrentAreaId, IReadOnlyList<AbroadAreaEntry> Areas, CountryType Country);

/// <param name="Areas">The areas of the first country.</param>
public sealed record CountrySelectData(IReadOnlyList<AreaEntry> Areas, IReadOnlyList<CountryEntry> Countries, bool StageClearPassOnSale);

/// <param name="LockText">Says how to unlock the country.</param>
public sealed record CountryEntry(CountryType Country, bool IsLocked, bool IsNew, string LockText);
