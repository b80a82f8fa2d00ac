namespace Ostra;

/// <summary>The player's side of the reward tracks that run beside events.</summary>
public static partial class EventPassAPI
{
    /// <summary>Adds a play to the pass that runs now, if one does.</summary>
    public static void CountPlay()
    {
        var running = DataContainers.Instance.EventPass.EventPassBaseList?.Find(row => TimeUtility.IsWithinPeriod(row.StartDate, row.EndDate));
        if (running is null || running.IsMaintenance) return;
        var passes = DataContainers.Instance.PlayerData.PlayerEventPassList;
        var pass = passes.Find(row => row.EventPassId == running.EventPassId)
            ?? new() { Id = passes.Select(row => row.Id).DefaultIfEmpty().Max() + 1, EventPassId = running.EventPassId };
        pass.PlayCount++;
        RecordStore.Instance.Save(pass);
    }
}
