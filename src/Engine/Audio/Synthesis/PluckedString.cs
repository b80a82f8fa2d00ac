namespace Engine.Synthesis;

/// <summary>A plucked string: a short wave runs round a delay and loses its edge (Karplus and Strong).</summary>
static class PluckedString
{
    public static Fill For(Note note)
    {
        const int Last = 4095;
        var v = note.Instrument;
        var ring = v["ring"] > 0 ? v["ring"] : 2;
        var bright = v["bright"] * v["bright"];
        var pick = (float)v["pick"];
        var line = new float[Last + 1];     // the delay: a ring buffer
        var length = 0;                     // the delay in whole samples
        var fraction = 0f;                  // the coefficient of the all-pass filter, which delays by the rest of a sample
        var soft = 0f;                      // the coefficient of the low-pass filter
        var decay = 0f;                     // the factor by which the wave gets lower in each round
        var frequency = 0.0;
        Tune(Source.Frequency(note.Pitch + v["bend"]));

        // The pluck: a pulse as wide as the part of the string before the finger, with some noise, softened by a low-pass filter.
        var dice = new Jitter((int)(note.Time * 1000));
        var sharpness = (float)(0.08 + 0.7 * bright);
        var kept = 0f;
        // Go round twice, so that the end of the softened wave matches its start.
        for (var i = 0; i < 2 * length; i++)
        {
            var pulse = i % length < pick * length ? 1 - pick : -pick;
            kept += sharpness * (pulse + 0.25f * dice.Next() - kept);
            line[i % length] = kept;
        }
        var middle = line.Sum() / length;
        var scale = 0.35f / MathF.Sqrt(line.Take(length).Sum(x => (x - middle) * (x - middle)) / length);
        for (var i = 0; i < length; i++)
            line[i] = (line[i] - middle) * scale;

        var at = length;
        var lastIn = 0f;
        var lastOut = 0f;
        kept = 0;
        return (block, to) =>
        {
            if (Math.Abs(to - frequency) > 0.01)
                Tune(to);
            foreach (ref var sample in block)
            {
                var read = line[(at - length) & Last];
                lastOut = fraction * (read - lastOut) + lastIn;
                lastIn = read;
                kept = lastOut + soft * (kept - lastOut);
                sample = kept;
                line[at & Last] = kept * decay;
                at++;
            }
        };

        void Tune(double to)
        {
            // The tone dies away in `ring` seconds; frequencies around 3 kHz do so in a part of that, which depends on the brightness.
            var high = Math.Max(3000, 3 * to);
            var turn = Math.Tau * to / Synth.Rate;
            var lasting = Math.Pow(0.001, 2 / (to * ring * (0.04 + 0.5 * bright)));
            var open = 1 - lasting * Math.Cos(Math.Tau * high / Synth.Rate);
            var damp = (open - Math.Sqrt(open * open - (1 - lasting) * (1 - lasting))) / (1 - lasting);
            var period = Synth.Rate / to - Math.Atan2(damp * Math.Sin(turn), 1 - damp * Math.Cos(turn)) / turn;
            frequency = to;
            decay = (float)Math.Pow(0.001, 1 / (to * ring));
            soft = (float)damp;
            length = (int)(period - 0.3);
            fraction = (float)((1 - period + length) / (1 + period - length));
        }
    }
}
