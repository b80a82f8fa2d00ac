using System.Text;

namespace Engine;

/// <summary>A sound as its recipe, which is rendered when it is first played.</summary>
/// <param name="Take">The one that is meant, in a recipe with several.</param>
public sealed record Sound(string Name, string Recipe, string? Take = null)
{
    // A path of the game names a recipe that lies elsewhere: "= sound/voices/tamsin skill".
    internal static Sound? Read(string path, byte[] data)
    {
        var name = path[(path.LastIndexOf('/') + 1)..];
        var text = Encoding.UTF8.GetString(data);
        if (!text.StartsWith("= ", StringComparison.Ordinal)) return new Sound(name, text);
        var words = text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
        return Assets.Load<string>(words[1]) is { } recipe ? new Sound(name, recipe, words.ElementAtOrDefault(2)) : null;
    }
}
