namespace Bench;

/// <summary>Saves one changed row to disk.</summary>
public sealed class PlayerSaving : ICase
{
    public string Name => "save one player row";
    public double Budget => 2;

    public async Task<double> MeasureAsync()
    {
        using var bench = new DataBench();
        DataBench.FillPlayer(50_000);
        var item = DataContainers.Instance.PlayerData.PlayerItemInventoryList[7];
        return await Median.OfAsync(101, () =>
        {
            item.Amount++;
            RecordStore.Instance.Save(item);
        });
    }
}
