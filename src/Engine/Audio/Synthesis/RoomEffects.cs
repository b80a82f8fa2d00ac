/*
 * Both effects work in place on a mix whose X and Y are left and right, Z the reverb's input and W
 * the echo's. Each walks forward once and adds its result to X and Y. The echo writes nothing to
 * Z, so its repeats get no reverb.
 */
namespace Engine.Synthesis;

/// <summary>What a room adds to the sound played in it.</summary>
static class RoomEffects
{
    const int Rate = Synth.Rate;

    /// <summary>Adds echoes from the right and the left in turn. Each pair is duller than the last.</summary>
    public static void AddEcho(Span<Vector4> mix, int delaySamples, float feedback)
    {
        var rightEchoes = new float[mix.Length];
        var rightEcho = 0f;
        for (var i = delaySamples; i < mix.Length; i++)
        {
            rightEcho += 0.35f * (mix[i - delaySamples].W - rightEcho);
            rightEchoes[i] = rightEcho;
            var leftEcho = rightEchoes[i - delaySamples] * feedback;
            // The left echo also goes back into W, where the loop reads it one delay later. With a
            // delay of 100, a click at 0 sounds right at 100, left at 200 and right again at 300.
            mix[i] += new Vector4(leftEcho, rightEcho, 0, leftEcho);
        }
    }

    /// <summary>A reverb of eight delays that feed each other, behind two short ones that blur the attack.</summary>
    public static void AddReverb(Span<Vector4> mix, double seconds)
    {
        const int Mask = 4095;
        // A round trip of `seconds` leaves 0.001 (-60 dB), so longer delays get smaller factors
        // and all fade equally fast.
        float FeedbackOf(int delay) => (float)Math.Pow(0.001, delay / (seconds * Rate));
        var feedback1 = new Vector4(FeedbackOf(1433), FeedbackOf(1601), FeedbackOf(1867), FeedbackOf(2053));
        var feedback2 = new Vector4(FeedbackOf(2251), FeedbackOf(2399), FeedbackOf(2617), FeedbackOf(2797));
        var delays1 = new Vector4[Mask + 1];
        var delays2 = new Vector4[Mask + 1];
        var allPass1 = new float[Mask + 1];
        var allPass2 = new float[Mask + 1];
        var filtered1 = Vector4.Zero;
        var filtered2 = Vector4.Zero;
        for (var i = 0; i < mix.Length; i++)
        {
            var input = new Vector4(AllPass(allPass2, i, 557, AllPass(allPass1, i, 241, mix[i].Z)));
            var delayed1 = new Vector4(delays1[(i - 1433) & Mask].X, delays1[(i - 1601) & Mask].Y, delays1[(i - 1867) & Mask].Z, delays1[(i - 2053) & Mask].W);
            var delayed2 = new Vector4(delays2[(i - 2251) & Mask].X, delays2[(i - 2399) & Mask].Y, delays2[(i - 2617) & Mask].Z, delays2[(i - 2797) & Mask].W);
            filtered1 += 0.55f * (delayed1 - filtered1);
            filtered2 += 0.55f * (delayed2 - filtered2);
            // A quarter of the sum of eight values: subtracting it mixes the delays but keeps
            // their total energy, so the feedback can't grow.
            var shared = new Vector4(Vector4.Dot(filtered1 + filtered2, Vector4.One) / 4);
            delays1[i & Mask] = input + (filtered1 - shared) * feedback1;
            delays2[i & Mask] = input + (filtered2 - shared) * feedback2;
            var output = (filtered1 - filtered2) * 0.5f;
            mix[i] += new Vector4(output.X + output.Z, output.Y + output.W, 0, 0);
        }

        // A click of 1 comes out as -0.6, then 0.64 and 0.384, one delay apart. The delay must
        // stay below the buffer's 4096 samples.
        static float AllPass(float[] buffer, int i, int delay, float sample)
        {
            var old = buffer[(i - delay) & Mask];
            var next = sample + 0.6f * old;
            buffer[i & Mask] = next;
            return old - 0.6f * next;
        }
    }
}
