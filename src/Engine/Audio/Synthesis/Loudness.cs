using System.Runtime.Intrinsics;

namespace Engine.Synthesis;

/// <summary>Measures and sets how loud a sound is.</summary>
static class Loudness
{
    const int Rate = Synth.Rate;

    /// <summary>Makes the sound as loud as asked; it dips for a moment where a peak would pass its limit.</summary>
    public static void Set(Span<float> sound, double targetLoudness, float maxSample)
    {
        const int PartSamples = 512;
        var gain = ScoreRenderer.GainOf(targetLoudness - Measure(sound));
        var gains = new float[(sound.Length + PartSamples - 1) / PartSamples];
        for (var i = 0; i < gains.Length; i++)
        {
            var loudest = 0f;
            foreach (var sample in sound.Slice(i * PartSamples, Math.Min(PartSamples, sound.Length - i * PartSamples)))
                loudest = Math.Max(loudest, Math.Abs(sample));
            gains[i] = Math.Min(gain, maxSample / loudest);
        }
        float GainOf(int part) => gains[(part + gains.Length) % gains.Length];
        // Twice round, so that the end and the start of a loop agree.
        for (var i = 0; i < 2 * gains.Length; i++)
            gains[i % gains.Length] = Math.Min(GainOf(i), GainOf(i - 1) * 1.02f);
        for (var i = 2 * gains.Length - 1; i >= 0; i--)
            gains[i % gains.Length] = Math.Min(GainOf(i), GainOf(i + 1) * 1.2f);
        for (var i = 0; i < gains.Length; i++)
        {
            var from = Math.Min(GainOf(i), GainOf(i - 1));
            var step = (Math.Min(GainOf(i), GainOf(i + 1)) - from) / PartSamples;
            foreach (ref var sample in sound.Slice(i * PartSamples, Math.Min(PartSamples, sound.Length - i * PartSamples)))
            {
                from += step;
                sample *= from;
            }
        }
    }

    /// <summary>Loudness in LUFS (ITU-R BS.1770), in steps of 0.1 s so that it also fits short sounds.</summary>
    public static double Measure(ReadOnlySpan<float> stereo)
    {
        const int StepFrames = Rate / 10;
        var powers = new double[stereo.Length / 2 / StepFrames + 1];
        var a1 = Vector128<double>.Zero;
        var a2 = Vector128<double>.Zero;
        var b1 = Vector128<double>.Zero;
        var b2 = Vector128<double>.Zero;
        for (var i = 0; i < stereo.Length / 2; i++)
        {
            var a = Vector128.Create(stereo[2 * i], (double)stereo[2 * i + 1]) + a1 * 1.69065929318241 - a2 * 0.73248077421585;
            var b = a * 1.53512485958697 - a1 * 2.69169618940638 + a2 * 1.19839281085285 + b1 * 1.99004745483398 - b2 * 0.99007225036621;
            var weighted = b - b1 * 2 + b2;
            (a1, a2, b1, b2) = (a, a1, b, b1);
            powers[i / StepFrames] += Vector128.Dot(weighted, weighted) / StepFrames;
        }
        var average = powers.Average();
        return -0.691 + 10 * Math.Log10(powers.Where(power => power >= average / 10).Average() + 1e-12);
    }
}
