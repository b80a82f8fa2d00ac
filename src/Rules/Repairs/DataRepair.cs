namespace Ostra;

/// <summary>
/// Mends what an earlier release left wrong in the player's data. It runs once for each player, when the designers have switched
/// it on; a failure leaves it for the next start.
/// </summary>
/// <param name="masterSwitch">None for a repair that always runs.</param>
/// <param name="incident">Named in the log, for those whose runs support asks for.</param>
public abstract class DataRepair(string? masterSwitch, string? incident = null)
{
    protected static PlayerIncidentFixRecord Record =>
        IncidentFixAPI.Get() ?? throw new InvalidOperationException("the player's data has not been initialised");

    public void Run()
    {
        if (masterSwitch is not null && CommonConstants.GetInt(masterSwitch) != 1)
        {
            Tell("マスタによるスキップ (switched off in the tables)");
            return;
        }
        if (IsDone(Record))
        {
            Tell("修正済み (repaired before)");
            return;
        }
        Store.InTransaction(() =>
        {
            if (Repair() is { } outcome) IncidentFixAPI.Change(record => Finish(record, outcome));
        });
    }

    protected void Tell(string what)
    {
        if (incident is not null) Log.Debug($"{incident}: {what}");
    }

    protected abstract bool IsDone(PlayerIncidentFixRecord record);

    /// <returns>The outcome for support; none when the next start has to go on.</returns>
    protected abstract string? Repair();
    protected abstract void Finish(PlayerIncidentFixRecord record, string outcome);
}
