using System.Security.Cryptography;
using System.Text;
using Engine.Synthesis;

namespace Engine;

/// <summary>All that is needed to make a sound on any thread.</summary>
/// <param name="UsedRecipes">The recipes that it uses, by name, with the shared instruments as "ensemble".</param>
public sealed record SoundRecipe(string Text, string Take, IReadOnlyDictionary<string, string> UsedRecipes)
{
    /// <summary>A hash of everything that the sound depends on. It is the same on every machine.</summary>
    public string Key
    {
        get
        {
            var all = new StringBuilder().Append(Synth.Version).Append('\n').Append(Take).Append('\n').Append(Text);
            foreach (var (name, text) in UsedRecipes.OrderBy(other => other.Key, StringComparer.Ordinal))
                all.Append('\0').Append(name).Append('\n').Append(text);
            return Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(all.ToString())).AsSpan(0, 16));
        }
    }

    public short[] Render() => Synth.Render(Text,
        name => UsedRecipes.GetValueOrDefault(name) ?? throw new FormatException($"there is no recipe \"{name}\""), Take);

    /// <summary>Finds the recipes that a recipe uses: in its own folder, and the ensemble in the one above.</summary>
    internal static SoundRecipe Load(string path, string text, string take = "")
    {
        var folder = Parent(path);
        var others = new Dictionary<string, string>();
        Add("ensemble", $"{Parent(folder)}/ensemble");
        AddUsed(text);
        return new SoundRecipe(text, take, others);

        void Add(string name, string from)
        {
            if (others.ContainsKey(name) || Assets.Load<string>(from) is not { } found) return;
            others[name] = found;
            AddUsed(found);
        }

        void AddUsed(string recipe)
        {
            foreach (var line in recipe.AsSpan().EnumerateLines())
                if (line.StartsWith("use "))
                {
                    var rest = line[4..].Trim();
                    var end = rest.IndexOf(' ');
                    var name = (end < 0 ? rest : rest[..end]).ToString();
                    Add(name, $"{folder}/{name}");
                }
        }
    }

    static string Parent(string path) => path[..Math.Max(0, path.LastIndexOf('/'))];
}
