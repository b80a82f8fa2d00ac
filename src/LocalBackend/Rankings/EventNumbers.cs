namespace LocalBackend;

/// <summary>
/// The numbers under which the published events have their rankings: an event or a part of it, with 1 for best scores and 2 for totals
/// behind it, and those of raffles of scratch cards by their grades.
/// </summary>
public sealed class EventNumbers(Func<string, byte[]?> readDownload)
{
    const int Grades = 100;

    readonly Lazy<HashSet<int>?> _numbers = new(() =>
    {
        if (MasterRows.Read(readDownload, "raid") is not { } raids || MasterRows.Read(readDownload, "marathon") is not { } runs
            || MasterRows.Read(readDownload, "scratch") is not { } cards)
        {
            return null;
        }
        int[] events =
        [
            .. raids("raid_base").Select(row => int.Parse(row["raid_id"])), .. raids("raid_detail").Select(row => int.Parse(row["raid_detail_id"])),
            .. runs("marathon_base").Select(row => int.Parse(row["marathon_id"])), .. runs("marathon_detail").Select(row => int.Parse(row["marathon_detail_id"])),
        ];
        return
        [
            .. events.SelectMany(id => new[] { id * 10 + 1, id * 10 + 2 }),
            .. cards("scratch_base").SelectMany(row => Enumerable.Range(int.Parse(row["send_ranking_base_value"]), Grades)),
        ];
    });

    /// <summary>Without master data nothing is known to be missing.</summary>
    public bool Has(int number) => _numbers.Value?.Contains(number) != false;
}
