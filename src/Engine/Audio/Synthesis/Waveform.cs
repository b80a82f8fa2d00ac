using System.Collections.Concurrent;

namespace Engine.Synthesis;

/// <summary>Steady tones, read from one period that holds only harmonics one can hear.</summary>
static class Waveform
{
    /// <summary>The strength of each waveform's n-th harmonic. The setting "pick" is the width of a pulse, as a share of the period.</summary>
    public static readonly Dictionary<string, Func<int, double, double>> Shapes = new()
    {
        ["sine"] = (n, _) => n == 1 ? 1 : 0,
        ["flute"] = (n, _) => n > 5 ? 0 : Math.Pow(0.3, n - 1),
        ["triangle"] = (n, _) => n % 2 / (double)(n * n),
        ["saw"] = (n, _) => 1.0 / n,
        ["pulse"] = (n, pick) => Math.Sin(Math.PI * n * pick) / n,
        ["reed"] = (n, pick) => (0.25 + Math.Abs(Math.Sin(Math.PI * n * pick))) / n,
        ["voice"] = (n, _) => Math.Pow(n, -0.9),
    };

    static readonly ConcurrentDictionary<(string, double, double, int), float[]> Periods = [];

    public static FillBlock For(Note note)
    {
        var v = note.Instrument;
        var random = new NoiseGenerator((int)(note.Time * 1000));
        var phase = 0u;
        var phase2 = 0u;
        var air = (float)v["air"];
        var secondRatio = v["wide"] == 0 ? 0 : Math.Pow(2, v["wide"] / 1200);
        // Harmonics up to 16 kHz, in steps of a third octave so that neighbouring notes share a period.
        var harmonics = 16_000 / ToneSource.Frequency(Math.Max(note.Pitch, note.SlideTo) + Math.Max(0, v["bend"]));
        var period = Periods.GetOrAdd((v.Source, v["bright"], v["pick"], (int)Math.Clamp(Math.Log2(harmonics) * 3, 0, 19)), MakePeriod);
        return (block, frequency) =>
        {
            var step = (uint)(frequency / Synth.Rate * uint.MaxValue);
            var step2 = (uint)(frequency * secondRatio / Synth.Rate * uint.MaxValue);
            foreach (ref var sample in block)
            {
                phase += step;
                sample = Read(period, phase);
                if (step2 > 0)
                {
                    phase2 += step2;
                    sample = 0.7f * (sample + Read(period, phase2));
                }
                if (air > 0)
                    sample += air * random.Next();
            }
        };

        static float Read(float[] period, uint at)
        {
            var index = at >> 21;
            var part = (at & 0x1FFFFF) / (float)0x200000;
            return period[index] + part * (period[index + 1] - period[index]);
        }
    }

    static float[] MakePeriod((string Source, double Bright, double Pick, int Thirds) wanted)
    {
        var sum = new double[2049];
        for (var n = 1; n <= Math.Pow(2, wanted.Thirds / 3.0); n++)
        {
            var turn = Complex.FromPolarCoordinates(1, Math.Tau * n / 2048);
            var at = (Complex)Shapes[wanted.Source](n, wanted.Pick);
            at *= Math.Pow(n, 2 * wanted.Bright - 1);
            for (var i = 0; at != 0 && i < sum.Length; i++, at *= turn)
                sum[i] += at.Imaginary;
        }
        var scale = 0.3 / Math.Sqrt(sum.Average(x => x * x));
        return [.. sum.Select(x => (float)(x * scale))];
    }
}
