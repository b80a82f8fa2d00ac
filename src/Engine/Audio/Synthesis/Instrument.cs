namespace Engine.Synthesis;

/// <summary>A sound source with its settings, such as pitch and level.</summary>
sealed class Instrument(string source, Dictionary<string, double> set) : Dictionary<string, double>(set)
{
    /// <summary>Everything that can be set, with its usual value. content/sound/format.md says what each does.</summary>
    public static readonly Dictionary<string, double> DefaultSettings = new()
    {
        ["level"] = 0, ["pan"] = 0, ["room"] = 0, ["echo"] = 0,
        ["pitch"] = 60, ["up"] = 0, ["length"] = 0.2, ["from"] = 48, ["gate"] = 0.95, ["strum"] = 0, ["loose"] = 0, ["stray"] = 0,
        ["attack"] = 0.001, ["ring"] = 0, ["release"] = 0.06, ["bend"] = 0, ["bendtime"] = 0.05,
        ["vib"] = 0, ["vibrate"] = 5.2, ["vibwait"] = 0.25, ["shake"] = 0, ["shakerate"] = 6,
        ["bright"] = 0.5, ["pick"] = 0.2, ["air"] = 0, ["wide"] = 0, ["narrow"] = 0.7, ["grain"] = 0,
        ["below"] = 0, ["above"] = 0, ["sweep"] = 0, ["sweeptime"] = 0.1, ["drive"] = 0,
        ["times"] = 1, ["every"] = 0.1, ["step"] = 0, ["fade"] = 0,
        ["size"] = 1, ["pace"] = 6, ["lilt"] = 1, ["growl"] = 0,
    };

    public string Source => source;

    public Instrument With(IEnumerable<string> words)
    {
        var changed = new Instrument(source, this);
        foreach (var pair in words.Chunk(2))
        {
            if (!ContainsKey(pair[0]) || pair.Length == 1)
                throw new FormatException($"'{pair[0]}' cannot be set");
            changed[pair[0]] = pair[0] switch
            {
                "pitch" => Score.ParsePitch(pair[1]),
                // Levels add up, so that the balance between layers stays the same if the whole instrument gets softer.
                "level" => Score.ParseNumber(pair[1]) + this["level"],
                _ => Score.ParseNumber(pair[1]),
            };
        }
        return changed;
    }
}
