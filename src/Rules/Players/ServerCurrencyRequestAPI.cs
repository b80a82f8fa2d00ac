namespace Ostra;

/// <summary>The number of requests that were sent to the backend under one key.</summary>
public sealed record KeyedValueDto(int Id, string Key, long Value);

/// <summary>Counts the requests for rewards that can be granted repeatedly. The count makes each request's key unique.</summary>
public static class ServerCurrencyRequestAPI
{
    static List<PlayerServerCurrencyRequestRecord> Rows => Player.PlayerServerCurrencyRequestList;

    /// <summary>
    /// The number at which counting starts. A restored copy of the database starts at a
    /// different one, because the backend still knows the numbers that were used before.
    /// </summary>
    public static long FirstCount => Rows.Find(row => row.RequestKind == DatabaseCopy.FirstRequestNumberKind)?.RequestCount ?? 0;

    /// <summary>A new record isn't part of the list until it is saved.</summary>
    public static PlayerServerCurrencyRequestRecord GetOrCreate(string routeKey) => Rows.Find(row => row.RequestKind == routeKey)
        ?? new() { Id = Store.NextId<PlayerServerCurrencyRequestRecord>(), RequestKind = routeKey };

    public static void Save(PlayerServerCurrencyRequestRecord record) => Store.Save(record);

    public static KeyedValueDto GetState(string routeKey)
    {
        var record = GetOrCreate(routeKey);
        return new(record.Id, routeKey, record.RequestCount);
    }
}
