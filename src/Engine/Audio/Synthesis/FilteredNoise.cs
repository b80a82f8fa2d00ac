/*
 * Makes the noise of one note: For reads the settings once and returns a closure that retunes two
 * filters in series for each block. The closure holds the generator and the filters, so their
 * state runs on between blocks.
 */
namespace Engine.Synthesis;

/// <summary>Hiss or crackle around a pitch.</summary>
static class FilteredNoise
{
    public static FillBlock For(Note note)
    {
        var narrow = note.Instrument["narrow"];
        var grain = note.Instrument["grain"];
        var random = new NoiseGenerator((int)(note.Time * 48_000) + (int)note.Pitch);
        var firstFilter = new Filter();
        var secondFilter = new Filter();
        // With noise spread evenly from -1 to 1, grain 480 gives -0.98: 1% of samples click, 10
        // times louder to keep the average power.
        var crackleThreshold = (float)(2 * grain / Synth.Rate - 1);
        var crackleGain = (float)Math.Sqrt(Synth.Rate / Math.Max(grain, 1));
        return (block, frequency) =>
        {
            firstFilter.Tune(frequency, narrow);
            secondFilter.Tune(frequency, narrow);
            // The narrower the band, the less of the noise is left: make up for it.
            var gain = (float)(0.3 * Math.Sqrt(Synth.Rate * narrow / Math.Min(frequency, 12_000)));
            foreach (ref var sample in block)
            {
                var noise = random.Next();
                if (grain != 0)
                    noise = noise < crackleThreshold ? crackleGain * random.Next() : 0;
                sample = gain * secondFilter.Pass(firstFilter.Pass(noise).Band).Band;
            }
        };
    }
}
