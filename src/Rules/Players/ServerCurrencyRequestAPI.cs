namespace Ostra;

/// <summary>How often something was asked of the backend under one key.</summary>
public sealed record KeyedValueDto(int Id, string Key, long Value);

/// <summary>Counts requests for rewards that may come again: the count makes each request's key one of its own.</summary>
public static class ServerCurrencyRequestAPI
{
    static List<PlayerServerCurrencyRequestRecord> Rows => Player.PlayerServerCurrencyRequestList;

    /// <summary>
    /// Where counting begins. The backend still knows the numbers that a player used before an older copy of the database took the
    /// place of theirs, so such a copy counts from somewhere else.
    /// </summary>
    public static long FirstCount => Rows.Find(row => row.RequestKind == DatabaseCopy.FirstCountKind)?.RequestCount ?? 0;

    /// <summary>A new one joins the others when it is saved.</summary>
    public static PlayerServerCurrencyRequestRecord GetOrCreate(string routeKey) => Rows.Find(row => row.RequestKind == routeKey)
        ?? new() { Id = Store.NextId<PlayerServerCurrencyRequestRecord>(), RequestKind = routeKey };

    public static void Save(PlayerServerCurrencyRequestRecord record) => Store.Save(record);

    public static KeyedValueDto GetState(string routeKey)
    {
        var record = GetOrCreate(routeKey);
        return new(record.Id, routeKey, record.RequestCount);
    }
}
