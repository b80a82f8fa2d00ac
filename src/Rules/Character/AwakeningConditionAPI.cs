namespace Ostra;

/// <summary>What a courier must have reached before an awakening, and where it earns the emblem for it.</summary>
public static class AwakeningConditionAPI
{
    static readonly MasterIndex<AwakeningPersonalConditionEntity, (int UniqId, int Rarity)> Conditions = new(row => (row.UniqId,
        row.Rarity));

    static OutGameMasterContainer Rows => DataContainers.Instance.Outgame;

    public static IReadOnlyList<AwakeningPersonalConditionEntity> GetAwakeningConditionEntities() =>
        Rows.AwakeningPersonalConditionList.OrEmpty();
    public static IReadOnlyList<AwakeningCharacterEmblemEntity> GetEmblemTransitionEntities() =>
        Rows.AwakeningCharacterEmblemList.OrEmpty();

    /// <param name="rarity">The rarity after the awakening.</param>
    public static AwakeningPersonalConditionEntity? GetAwakeningConditionEntity(int uniqId, int rarity) =>
        Conditions.Find(Rows.AwakeningPersonalConditionList, (uniqId, rarity));
}
