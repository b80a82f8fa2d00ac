namespace Engine.Synthesis;

/// <summary>Fills the next block of a note at a given frequency.</summary>
delegate void Fill(Span<float> block, double frequency);

/// <summary>The raw tones that instruments are made of.</summary>
static class Source
{
    public static IEnumerable<string> Names => ["string", "noise", .. Wave.Shapes.Keys, .. StruckBody.Shapes.Keys];

    /// <summary>Whether a source fades out on its own.</summary>
    public static bool Rings(string source) => source == "string" || StruckBody.Shapes.ContainsKey(source);

    public static double Frequency(double pitch) => 440 * Math.Pow(2, (pitch - 69) / 12);

    public static Fill For(Note note) => note.Instrument.Source switch
    {
        "voice" => Speech.For(note),
        "string" => PluckedString.For(note),
        "noise" => Hiss.For(note),
        var source => StruckBody.Shapes.ContainsKey(source) ? StruckBody.For(note) : Wave.For(note),
    };
}
