using System.Text;
using Engine;
using Engine.Synthesis;

namespace Packer;

/// <summary>
/// Packs the recipes from which sounds are synthesized, at their own paths ("sound/effects/se_pop"), and the paths at which the game looks
/// for sounds. A speaker's recipe contains several takes, and each voice line is one of them. Short sounds are rendered once to measure
/// their length, as the game waits for their end.
/// </summary>
sealed class SoundPack : PackBuilder
{
    const string VoicesFile = "sound/voices.tsv", MixerFile = "sound/mixer.txt";

    public override string Name => "sounds";

    public override string Version => $"{Synth.Version}";

    public override bool Uses(ContentFile file) =>
        file.Path == VoicesFile || file.Path.StartsWith("sound/", StringComparison.Ordinal) && file.Path.EndsWith(".txt", StringComparison.Ordinal);

    public override Dictionary<string, byte[]> Build(ContentFile[] files, ICollection<string> faults)
    {
        var recipes = files.Where(f => f.Path != VoicesFile).ToDictionary(f => f.Stem, f => f.ReadText());
        var assets = recipes.ToDictionary(r => r.Key, r => Encoding.UTF8.GetBytes(r.Value));
        var mixer = files.Single(f => f.Path == MixerFile).Read();
        assets["Audio/Mixer"] = mixer;
        assets["Audio/Mixer/InGame"] = mixer;

        var sounds = new List<(string Path, string Recipe, string Take)>();
        foreach (var recipe in recipes.Keys)
        {
            var name = recipe[(recipe.LastIndexOf('/') + 1)..];
            if (recipe.StartsWith("sound/effects/bgs_", StringComparison.Ordinal)) sounds.Add(($"Audio/BGS/{name}", recipe, ""));
            else if (recipe.StartsWith("sound/effects/", StringComparison.Ordinal)) sounds.Add(($"Audio/SE/{name}", recipe, ""));
            else if (recipe.StartsWith("sound/music/", StringComparison.Ordinal)) sounds.Add(($"Audio/BGM/{name}", recipe, ""));
        }
        foreach (var row in files.Single(f => f.Path == VoicesFile).ReadTable())
        {
            var recipe = $"sound/voices/{row["voice"]}";
            if (recipes.ContainsKey(recipe)) sounds.Add((row["path"], recipe, row["take"]));
            else faults.Add($"{VoicesFile}: {row["path"]} uses the voice {row["voice"]}, which has no recipe");
        }

        var lengths = Lengths(recipes, sounds.Select(sound => (sound.Recipe, sound.Take)).Distinct(), faults);
        foreach (var (path, recipe, take) in sounds) assets[path] = Sound.Write(recipe, take, lengths.GetValueOrDefault((recipe, take)));
        return assets;
    }

    // Not of music: the game never waits for its end, and rendering it takes long.
    static Dictionary<(string Recipe, string Take), float> Lengths(Dictionary<string, string> recipes,
        IEnumerable<(string Recipe, string Take)> sounds, ICollection<string> faults)
    {
        var lengths = new Dictionary<(string, string), float>();
        Parallel.ForEach(sounds.Where(s => !s.Recipe.StartsWith("sound/music/", StringComparison.Ordinal)), sound =>
        {
            var folder = sound.Recipe[..sound.Recipe.LastIndexOf('/')];
            try
            {
                var samples = Synth.Render(recipes[sound.Recipe],
                    name => recipes[name == "ensemble" ? "sound/ensemble" : $"{folder}/{name}"], sound.Take);
                lock (lengths) lengths[sound] = samples.Length / (2f * Synth.Rate);
            }
            catch (Exception error) when (error is FormatException or KeyNotFoundException)
            {
                lock (lengths) faults.Add($"{sound.Recipe}.txt: {error.Message}");
            }
        });
        return lengths;
    }
}
