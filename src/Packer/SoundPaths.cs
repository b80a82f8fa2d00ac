/*
 * Adds an entry for each sound recipe under the path the game asks for, holding a text that points
 * to the recipe, such as "= sound/music/x" at Audio/BGM/x.
 */
using System.Text;

namespace Packer;

/// <summary>Which recipe is heard at the paths that the game asks for.</summary>
static class SoundPaths
{
    public static void Add(Dictionary<string, byte[]> assets)
    {
        // ToArray takes a copy first, because Hear adds keys to the same dictionary.
        foreach (var recipe in assets.Keys.Where(path => path.StartsWith("sound/", StringComparison.Ordinal)).ToArray())
        {
            var name = recipe[(recipe.LastIndexOf('/') + 1)..];
            // Tested before the general effects prefix, which also matches these paths.
            if (recipe.StartsWith("sound/effects/bgs_", StringComparison.Ordinal)) Hear($"Audio/BGS/{name}", recipe);
            else if (recipe.StartsWith("sound/effects/", StringComparison.Ordinal)) Hear($"Audio/SE/{name}", recipe);
            else if (recipe.StartsWith("sound/music/", StringComparison.Ordinal)) Hear($"Audio/BGM/{name}", recipe);
        }

        void Hear(string path, string recipe, string take = "") => assets[path] = Encoding.UTF8.GetBytes($"= {recipe} {take}".TrimEnd());
    }
}
