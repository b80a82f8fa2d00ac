using System.IO.Compression;
using System.Text.Json;
using Ostra.Data;

namespace Bench;

/// <summary>All 33 categories of a full-size master set, from their archives into the containers.</summary>
public sealed class MasterReading : ICase
{
    double _walk;

    public string Name => "read 200,000 master rows";

    /// <summary>2.5 times what it takes only to walk the text.</summary>
    public double Budget => 2.5 * _walk;

    public async Task<double> MeasureAsync()
    {
        using var bench = new DataBench();
        var texts = DataBench.MakeMaster(200_000);
        _walk = await Median.OfAsync(21, () =>
        {
            foreach (var text in texts)
            {
                var json = new Utf8JsonReader(text);
                while (json.Read()) { }
            }
        });
        var archives = MasterDataRegistrar.Categories.Zip(texts).ToDictionary(pair => pair.First.Key, pair => Pack(pair.Second));
        return await Median.OfAsync(21, () => MasterDataUpdater.ApplyAsync(archives));
    }

    static byte[] Pack(byte[] text)
    {
        MasterArchiveTransform.Apply(text);
        var archive = new MemoryStream();
        using (var zip = new ZipArchive(archive, ZipArchiveMode.Create))
        using (var file = zip.CreateEntry("x").Open()) file.Write(text);
        return archive.ToArray();
    }
}
