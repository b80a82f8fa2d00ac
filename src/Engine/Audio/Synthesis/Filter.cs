/*
 * Filters one sample at a time: Tune sets the coefficients and must come before Pass, which
 * carries low and band on from sample to sample.
 */
namespace Engine.Synthesis;

/// <summary>Splits a sound into what is below, around and above a frequency.</summary>
struct Filter
{
    float a1, a2, a3, k, low, band;

    public void Tune(double frequency, double resonance)
    {
        // Stays below half the sample rate, 24,000, where the tangent would blow up.
        var g = Math.Tan(Math.PI * Math.Clamp(frequency, 10, 22_000) / Synth.Rate);
        k = (float)(1 / resonance);
        a1 = (float)(1 / (1 + g * (g + 1 / resonance)));
        a2 = (float)g * a1;
        a3 = (float)(g * g) * a1;
    }

    public (float Low, float Band, float High) Pass(float sample)
    {
        var middle = a1 * band + a2 * (sample - low);
        var lowPassed = low + a2 * band + a3 * (sample - low);
        band = 2 * middle - band;
        low = 2 * lowPassed - low;
        return (lowPassed, k * middle, sample - k * middle - lowPassed);
    }
}
