namespace Ostra;

/// <summary>How often the player has drawn in each festival.</summary>
public static class FesGachaAPI
{
    public static IReadOnlyList<PlayerFesGachaRecord> GetAll() => Player.PlayerFesGachaList;
    public static PlayerFesGachaRecord? Find(int fesGachaId) => Player.PlayerFesGachaList.Find(row => row.FesGachaId == fesGachaId);
    public static int GetDrawCount(int fesGachaId) => Find(fesGachaId)?.DrawCount ?? 0;
    public static void AddDrawCount(int fesGachaId, int count) => Store.Change(Find(fesGachaId), row => row.DrawCount += count);

    public static void AddFesGacha(int fesGachaId)
    {
        if (Find(fesGachaId) is null) Store.Add(new PlayerFesGachaRecord { FesGachaId = fesGachaId });
    }
}

/// <summary>Where the player is in each step-up gacha.</summary>
public static class GachaStepupAPI
{
    public static IReadOnlyList<PlayerGachaStepupRecord> GetAll() => Player.PlayerGachaStepupList;
    public static PlayerGachaStepupRecord? Find(int gachaId) => Player.PlayerGachaStepupList.Find(row => row.GachaId == gachaId);

    public static void AddStepup(int gachaId)
    {
        if (Find(gachaId) is null) Store.Add(new PlayerGachaStepupRecord { GachaId = gachaId, GachaStepupCount = 1 });
    }

    /// <summary>Returns the player's record. A new one is only saved when it is changed.</summary>
    public static PlayerGachaStepupRecord GetOrNew(int gachaId) =>
        Find(gachaId) ?? new() { Id = Store.NextId<PlayerGachaStepupRecord>(), GachaId = gachaId };
    public static void AdvanceStep(int gachaId) => Store.Change(GetOrNew(gachaId), row => row.GachaStepupCount++);
    public static void AddGachaCount(int gachaId) => Store.Change(GetOrNew(gachaId), row => row.GachaCount++);
}

/// <summary>Which lap of an event's prize box the player is in.</summary>
public static class BoxGachaLapAPI
{
    public static IReadOnlyList<PlayerBoxGachaLapRecord> GetAll() => Player.PlayerBoxGachaLapList;

    /// <summary>Returns the player's record. A new one is only saved by <see cref="GetLap"/> or <see cref="NextLap"/>.</summary>
    public static PlayerBoxGachaLapRecord GetOrCreate(int gachaId) => Player.PlayerBoxGachaLapList.Find(row => row.GachaId == gachaId)
        ?? new() { Id = Store.NextId<PlayerBoxGachaLapRecord>(), GachaId = gachaId, GachaLapCount = 1 };

    public static int GetLap(int gachaId)
    {
        var lap = GetOrCreate(gachaId);
        if (!Player.PlayerBoxGachaLapList.Contains(lap)) Store.Save(lap);
        return lap.GachaLapCount;
    }

    public static int NextLap(int gachaId)
    {
        var lap = GetOrCreate(gachaId);
        Store.Change(lap, row => row.GachaLapCount++);
        return lap.GachaLapCount;
    }
}
