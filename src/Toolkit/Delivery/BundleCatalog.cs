using System.Text;

namespace Drovlet;

/// <summary>Assigns assets to bundles. The file has a line for each asset: its path, a tab, the number of its bundle.</summary>
static class BundleCatalog
{
    public static Dictionary<string, int> Read(byte[] catalog, int bundles)
    {
        var bundleOf = new Dictionary<string, int>(StringComparer.Ordinal);
        foreach (var line in Encoding.UTF8.GetString(catalog).Split('\n', StringSplitOptions.RemoveEmptyEntries))
        {
            if (line.Split('\t') is not [var path, var number] || !int.TryParse(number, out var bundle) || bundle < 0 || bundle >= bundles)
                throw new InvalidDataException("the catalogue can't be read");
            bundleOf[path] = bundle;
        }
        return bundleOf;
    }
}
