using System.Collections.Concurrent;
using Ostra.Data;
using Shared.Utility;

namespace Packer;

/// <summary>The master archives in every language, as clients ask for them: "master/prd/en/bank.json.encrypted.zip".</summary>
sealed class MasterPack : PackBuilder
{
    static readonly string[] Languages = ["en", "ko", "zh-TW", "fr"];

    public override string Name => "master";

    public override string Version => $"{Deployment.Get("master.scramble")} {AppVersionCheck.Current}";

    public override bool Uses(ContentFile file) =>
        file.Path.EndsWith(".tsv", StringComparison.Ordinal)
        && (file.Path.StartsWith("master/", StringComparison.Ordinal) || file.Path.StartsWith("schema/", StringComparison.Ordinal));

    public override Dictionary<string, byte[]> Build(ContentFile[] files, ICollection<string> faults)
    {
        var assets = new ConcurrentDictionary<string, byte[]>();
        Parallel.ForEach(Languages, language =>
        {
            var archive = new MasterArchive(files, language);
            foreach (var category in archive.Categories)
                assets[$"master/prd/{language}/{category}.json.encrypted.zip"] = archive.Build(category);
        });
        return new(assets);
    }
}
