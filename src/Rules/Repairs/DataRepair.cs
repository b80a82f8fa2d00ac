namespace Ostra;

/// <summary>
/// Mends what an earlier release left wrong in the player's data. It runs once for each player, when the designers have switched
/// it on; a failure leaves it for the next start.
/// </summary>
/// <param name="masterSwitch">None for a repair that always runs.</param>
public abstract class DataRepair(string? masterSwitch)
{
    protected static PlayerIncidentFixRecord Record => IncidentFixAPI.Get() ?? throw new InvalidOperationException("the player's data has not been initialised");

    public void Run()
    {
        if (masterSwitch is not null && CommonConstants.GetInt(masterSwitch) != 1 || IsDone(Record)) return;
        Store.Together(() =>
        {
            if (Repair() is { } outcome) IncidentFixAPI.Change(record => Finish(record, outcome));
        });
    }

    protected abstract bool IsDone(PlayerIncidentFixRecord record);

    /// <returns>The outcome for support; none when the next start has to go on.</returns>
    protected abstract string? Repair();
    protected abstract void Finish(PlayerIncidentFixRecord record, string outcome);
}
