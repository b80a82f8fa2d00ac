namespace Bench;

/// <summary>Loads every player table into memory, as each start does. From the second run on, the old rows are still held meanwhile.</summary>
public class PlayerLoading : ICase
{
    protected virtual int Rows => 50_000;
    public string Name => $"load {Rows:N0} player rows";
    public virtual double Budget => 400;

    public async Task<double> MeasureAsync()
    {
        using var bench = new DataBench();
        DataBench.FillPlayer(Rows);
        return await Median.OfAsync(9, DataContainers.Instance.PlayerData.LoadAll);
    }
}

/// <summary>Checks that the time grows in proportion to the rows, not with their square.</summary>
public sealed class PlayerLoadingFourfold : PlayerLoading
{
    protected override int Rows => 200_000;
    public override double Budget => 4 * base.Budget;
}
