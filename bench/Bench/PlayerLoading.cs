namespace Bench;

/// <summary>Every player table into memory, as at each start and again while the old rows are still held.</summary>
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

/// <summary>The work grows with the rows, not with their square.</summary>
public sealed class PlayerLoadingFourfold : PlayerLoading
{
    protected override int Rows => 200_000;
    public override double Budget => 4 * base.Budget;
}
