namespace Engine.Synthesis;

/// <summary>Fills the next block of a note at a given frequency.</summary>
delegate void FillBlock(Span<float> block, double frequency);

/// <summary>The raw tones that instruments are made of.</summary>
static class ToneSource
{
    public static IEnumerable<string> Names => ["string", "noise", .. Waveform.Shapes.Keys, .. StruckBody.Shapes.Keys];

    /// <summary>Whether a source fades out on its own.</summary>
    public static bool FadesOut(string source) => source == "string" || StruckBody.Shapes.ContainsKey(source);

    public static double Frequency(double pitch) => 440 * Math.Pow(2, (pitch - 69) / 12);

    public static FillBlock For(Note note) => note.Instrument.Source switch
    {
        "voice" => Speech.For(note),
        "string" => PluckedString.For(note),
        "noise" => FilteredNoise.For(note),
        var source => StruckBody.Shapes.ContainsKey(source) ? StruckBody.For(note) : Waveform.For(note),
    };
}
