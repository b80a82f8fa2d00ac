namespace Ostra;

/// <summary>
/// Repairs what an earlier release broke in the player's data. Runs once for each player,
/// if it is switched on in the master data. If it fails, the next start tries again.
/// </summary>
/// <param name="masterSwitch">The constant that switches it on, or null for a repair that always runs.</param>
/// <param name="incident">The name under which its steps are logged, or null if they aren't.</param>
public abstract class DataRepair(string? masterSwitch, string? incident = null)
{
    protected static PlayerIncidentFixRecord Record =>
        IncidentFixAPI.Get() ?? throw new InvalidOperationException("the player's data has not been initialised");

    public void Run()
    {
        if (masterSwitch is not null && CommonConstants.GetInt(masterSwitch) != 1)
        {
            LogDebug("マスタによるスキップ (switched off in the master data)");
            return;
        }
        if (IsDone(Record))
        {
            LogDebug("修正済み (already repaired)");
            return;
        }
        Store.InTransaction(() =>
        {
            if (Repair() is { } outcome) IncidentFixAPI.Change(record => Finish(record, outcome));
        });
    }

    protected void LogDebug(string what)
    {
        if (incident is not null) Log.Debug($"{incident}: {what}");
    }

    protected abstract bool IsDone(PlayerIncidentFixRecord record);

    /// <returns>The outcome, which is stored for support, or null if the next start has to continue.</returns>
    protected abstract string? Repair();
    protected abstract void Finish(PlayerIncidentFixRecord record, string outcome);
}
