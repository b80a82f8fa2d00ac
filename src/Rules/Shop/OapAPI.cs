namespace Ostra;

/// <summary>What is sold in the game's shop on the web, and when its banner shows.</summary>
public static class OapAPI
{
    static OapMasterContainer Rows => DataContainers.Instance.Oap;

    public static IReadOnlyList<OapProductEntity> GetProductEntities() => Rows.OapProductList.OrEmpty();
    public static IReadOnlyList<OapProductDetailEntity> GetProductDetailEntities() => Rows.OapProductDetailList.OrEmpty();
    public static IReadOnlyList<OapConditionBaseEntity> GetConditionEntities() => Rows.OapConditionBaseList.OrEmpty();
    public static IReadOnlyList<OapConditionEntity> GetConditionDetailEntities() => Rows.OapConditionList.OrEmpty();

    /// <summary>Also finds products that are no longer sold, because those that were paid for still have to be delivered.</summary>
    public static OapProductEntity? GetProductEntity(int productId) => Rows.OapProductList?.Find(row => row.OapProductId == productId);
    public static List<OapProductDetailEntity> GetProductDetailEntities(int productId) =>
        [.. GetProductDetailEntities().Where(row => row.OapProductId == productId)];
    public static List<OapConditionBaseEntity> GetAvailableConditionEntities() => [.. GetConditionEntities().Where(row => row.IsOpen())];
    public static List<OapConditionEntity> GetConditionDetailEntities(int conditionId) =>
        [.. GetConditionDetailEntities().Where(row => row.OapConditionId == conditionId)];
}
