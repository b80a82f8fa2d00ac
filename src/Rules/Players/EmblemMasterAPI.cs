namespace Ostra;

public static class EmblemMasterAPI
{
    static readonly MasterIndex<EmblemEntity, int> Emblems = new(row => row.EmblemId);

    public static IReadOnlyList<EmblemEntity> GetEmblemEntities() => DataContainers.Instance.Outgame.EmblemList.OrEmpty();

    /// <summary>Its picture; empty for an emblem that doesn't exist.</summary>
    public static string GetEmblemPath(int emblemId) =>
        Emblems.Find(DataContainers.Instance.Outgame.EmblemList, emblemId)?.EmblemPath ?? "";
}
