namespace Ostra;

public static class EmblemMasterAPI
{
    static readonly MasterIndex<EmblemEntity, int> Emblems = new(row => row.EmblemId);

    public static IReadOnlyList<EmblemEntity> GetEmblemEntities() => DataContainers.Instance.Outgame.EmblemList.OrEmpty();

    /// <summary>Returns the path of the emblem's picture, or "" if there is no such emblem.</summary>
    public static string GetEmblemPath(int emblemId) =>
        Emblems.Find(DataContainers.Instance.Outgame.EmblemList, emblemId)?.EmblemPath ?? "";
}
