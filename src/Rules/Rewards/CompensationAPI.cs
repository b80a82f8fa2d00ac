/*
 * Keeps the records of which gifts the player has received, one row per id in the player's data,
 * written through Store. Gifts to everyone only need their id, while personal gifts also carry a
 * flag that says whether the backend knows of them.
 */
namespace Ostra;

/// <summary>The gifts to all players that this player has already received.</summary>
public static class CompensationAPI
{
    public static IReadOnlyList<PlayerCompensationRecord> GetAll() => Player.PlayerCompensationList;
    public static int[] GetReceivedIds() => [.. Player.PlayerCompensationList.Select(row => row.CompensationId)];

    /// <summary>
    /// Except drops the ids already recorded and also repeated ones: with 5 recorded, the ids 5, 7,
    /// 7 add a single row for 7.
    /// </summary>
    public static void AddReceived(IEnumerable<int> compensationIds) =>
        Store.AddList([.. compensationIds.Except(GetReceivedIds()).Select(id => new PlayerCompensationRecord { CompensationId = id })]);
}

/// <summary>The gifts to this player only. Each is granted once, and then reported to the backend.</summary>
public static class PersonalCompensationAPI
{
    static List<PlayerPersonalCompensationRecord> Rows => Player.PlayerPersonalCompensationList;

    public static IReadOnlyList<PlayerPersonalCompensationRecord> GetAll() => Rows;
    public static int[] GetCompensationIds() => [.. Rows.Select(row => row.CompensationId)];
    public static int[] GetUntrackedCompensationIds() => [.. Rows.Where(row => !row.IsTracked).Select(row => row.CompensationId)];

    public static void AddCompensationIds(IEnumerable<int> compensationIds) =>
        Store.AddList([.. compensationIds.Except(GetCompensationIds()).Select(id => new PlayerPersonalCompensationRecord { CompensationId = id })]);

    /// <summary>
    /// Selects only untracked rows, so repeating a call changes nothing, and unknown ids are
    /// ignored.
    /// </summary>
    public static void MarkTracked(IReadOnlyCollection<int> compensationIds) =>
        Store.ChangeList(Rows.FindAll(row => !row.IsTracked && compensationIds.Contains(row.CompensationId)), row => row.IsTracked = true);
}
