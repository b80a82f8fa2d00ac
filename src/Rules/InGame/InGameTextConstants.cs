using Ostra.Data;

namespace Ostra.InGame;

/// <summary>Wording of the puzzle battle that comes with the master data, by key.</summary>
public static class InGameTextConstants
{
    public static string Get(string key, string fallback)
    {
        foreach (var row in DataContainers.Instance.Ingame.WordIngameList ?? [])
            if (row.Keyword == key) return row.Text;
        return fallback;
    }
}
