namespace Engine.Synthesis;

/// <summary>A plucked string: a short wave runs round a delay and loses its edge (Karplus and Strong).</summary>
static class PluckedString
{
    public static FillBlock For(Note note)
    {
        const int BufferMask = 4095;
        var v = note.Instrument;
        var ring = v["ring"] > 0 ? v["ring"] : 2;
        var bright = v["bright"] * v["bright"];
        var pick = (float)v["pick"];
        var delayLine = new float[BufferMask + 1];  // a ring buffer
        var delay = 0;                              // in whole samples
        var allPassCoefficient = 0f;                // this filter delays by the rest of a sample
        var lowPassCoefficient = 0f;
        var decay = 0f;                             // the factor by which the wave gets lower in each round
        var frequency = 0.0;
        Tune(ToneSource.Frequency(note.Pitch + v["bend"]));

        // The pluck: a pulse as wide as the part of the string before the finger, with some noise, softened by a low-pass filter.
        var random = new NoiseGenerator((int)(note.Time * 1000));
        var sharpness = (float)(0.08 + 0.7 * bright);
        var filtered = 0f;
        // Go round twice, so that the end of the softened wave matches its start.
        for (var i = 0; i < 2 * delay; i++)
        {
            var pulse = i % delay < pick * delay ? 1 - pick : -pick;
            filtered += sharpness * (pulse + 0.25f * random.Next() - filtered);
            delayLine[i % delay] = filtered;
        }
        var average = delayLine.Sum() / delay;
        var scale = 0.35f / MathF.Sqrt(delayLine.Take(delay).Sum(x => (x - average) * (x - average)) / delay);
        for (var i = 0; i < delay; i++)
            delayLine[i] = (delayLine[i] - average) * scale;

        var position = delay;
        var lastIn = 0f;
        var lastOut = 0f;
        filtered = 0;
        return (block, newFrequency) =>
        {
            if (Math.Abs(newFrequency - frequency) > 0.01)
                Tune(newFrequency);
            foreach (ref var sample in block)
            {
                var read = delayLine[(position - delay) & BufferMask];
                lastOut = allPassCoefficient * (read - lastOut) + lastIn;
                lastIn = read;
                filtered = lastOut + lowPassCoefficient * (filtered - lastOut);
                sample = filtered;
                delayLine[position & BufferMask] = filtered * decay;
                position++;
            }
        };

        void Tune(double newFrequency)
        {
            // The tone dies away in `ring` seconds; frequencies around 3 kHz do so in a part of that, which depends on the brightness.
            var high = Math.Max(3000, 3 * newFrequency);
            var radiansPerSample = Math.Tau * newFrequency / Synth.Rate;
            var highGainSquared = Math.Pow(0.001, 2 / (newFrequency * ring * (0.04 + 0.5 * bright)));
            var open = 1 - highGainSquared * Math.Cos(Math.Tau * high / Synth.Rate);
            var damp = (open - Math.Sqrt(open * open - (1 - highGainSquared) * (1 - highGainSquared))) / (1 - highGainSquared);
            var lowPassDelay = Math.Atan2(damp * Math.Sin(radiansPerSample), 1 - damp * Math.Cos(radiansPerSample)) / radiansPerSample;
            var period = Synth.Rate / newFrequency - lowPassDelay;
            frequency = newFrequency;
            decay = (float)Math.Pow(0.001, 1 / (newFrequency * ring));
            lowPassCoefficient = (float)damp;
            delay = (int)(period - 0.3);
            allPassCoefficient = (float)((1 - period + delay) / (1 + period - delay));
        }
    }
}
