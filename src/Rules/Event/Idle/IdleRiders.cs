namespace Ostra;

/// <summary>Who may join the ride.</summary>
public static class IdleBikeAPI
{
    public static IReadOnlyList<IdleSubCharacterLotteryEntity> GetBikes() =>
        DataContainers.Instance.Idle.IdleSubCharacterLotteryList.OrEmpty();
    public static IdleSubCharacterLotteryEntity? GetBike(int bikeCharacterId) =>
        GetBikes().FirstOrDefault(row => row.BikeCharacterId == bikeCharacterId);
    public static List<IdleSubCharacterLotteryEntity> GetBikesExcept(IReadOnlyCollection<int> bikeCharacterIds) =>
        [.. GetBikes().Where(row => !bikeCharacterIds.Contains(row.BikeCharacterId))];
}

/// <summary>The riders and what they say.</summary>
public static class IdleBikeCharacterAPI
{
    static readonly MasterIndex<IdleBikeCharacterEntity, int> Riders = new(row => row.BikeCharacterId);

    public static IReadOnlyList<IdleBikeCharacterEntity> GetBikeCharacters() =>
        DataContainers.Instance.Idle.IdleBikeCharacterList.OrEmpty();
    public static IdleBikeCharacterEntity? GetBikeCharacter(int bikeCharacterId) =>
        Riders.Find(DataContainers.Instance.Idle.IdleBikeCharacterList, bikeCharacterId);

    /// <summary>The name of the template that shows the rider.</summary>
    public static string GetBikeCharacterName(int bikeCharacterId) => GetBikeCharacter(bikeCharacterId)?.PrefabName ?? "";
}

/// <summary>The lines that only a certain pair of riders says when boost time starts and ends.</summary>
public static class IdleBikeLineAPI
{
    public static IReadOnlyList<IdleBoostTimeUniqueLineEntity> GetLines() =>
        DataContainers.Instance.Idle.IdleBoostTimeUniqueLineList.OrEmpty();
    public static IdleBoostTimeUniqueLineEntity? GetLine(int mainBikeCharacterId, int subBikeCharacterId) =>
        GetLines().FirstOrDefault(row => row.MainBikeCharacterId == mainBikeCharacterId && row.SubBikeCharacterId == subBikeCharacterId);
}
