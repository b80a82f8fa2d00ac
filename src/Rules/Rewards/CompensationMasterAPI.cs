/*
 * Reads the gifts from the master data and turns those that are open at the moment of the call
 * into reward objects.
 */
namespace Ostra;

/// <summary>Gifts that every player can receive during a certain period.</summary>
public static class CompensationMasterAPI
{
    public static IReadOnlyList<CompensationEntity> GetCompensationEntities() => DataContainers.Instance.Outgame.CompensationList.OrEmpty();

    /// <summary>
    /// ValidateId is passed on so that the amount can be checked later.
    /// </summary>
    public static List<OapRewardDto> GetAvailableCompensations() =>
    [
        .. GetCompensationEntities().Where(row => row.IsOpen()).Select(row =>
            new OapRewardDto(row.Id, row.Desc, row.ItemType, row.ItemId, row.ItemVal, row.ValidateId,
                row.StartDate, row.EndDate, row.VersionIos, row.VersionAndroid)),
    ];
}
