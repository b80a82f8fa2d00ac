namespace Engine.Synthesis;

/// <summary>Hiss or crackle around a pitch.</summary>
static class Hiss
{
    public static Fill For(Note note)
    {
        var narrow = note.Instrument["narrow"];
        var grain = note.Instrument["grain"];
        var dice = new Jitter((int)(note.Time * 48_000) + (int)note.Pitch);
        var first = new Filter();
        var second = new Filter();
        var chance = (float)(2 * grain / Synth.Rate - 1);
        var crackle = (float)Math.Sqrt(Synth.Rate / Math.Max(grain, 1));
        return (block, frequency) =>
        {
            first.Tune(frequency, narrow);
            second.Tune(frequency, narrow);
            // The narrower the band, the less of the noise is left: make up for it.
            var gain = (float)(0.3 * Math.Sqrt(Synth.Rate * narrow / Math.Min(frequency, 12_000)));
            foreach (ref var sample in block)
            {
                var noise = dice.Next();
                if (grain != 0)
                    noise = noise < chance ? crackle * dice.Next() : 0;
                sample = gain * second.Pass(first.Pass(noise).Band).Band;
            }
        };
    }
}
