using System.Text.Json;

namespace Bench;

/// <summary>Reads all 33 categories of full-size master data from JSON into the containers, on one core. The game uses all cores.</summary>
public sealed class MasterReading : ICase
{
    double _parsingTime;

    public string Name => "read 200,000 master rows";

    /// <summary>2.5 times what it takes to parse the JSON alone.</summary>
    public double Budget => 2.5 * _parsingTime;

    public async Task<double> MeasureAsync()
    {
        using var bench = new DataBench();
        var texts = DataBench.MakeMaster(200_000);
        _parsingTime = await Median.OfAsync(31, () =>
        {
            foreach (var text in texts)
            {
                var json = new Utf8JsonReader(text);
                while (json.Read()) { }
            }
        });
        return await Median.OfAsync(31, () =>
        {
            foreach (var (category, text) in MasterDataRegistrar.Categories.Zip(texts))
                category.Fill(category.Container(DataContainers.Instance), new MasterJsonReader(text, RecordStore.Instance));
        });
    }
}
