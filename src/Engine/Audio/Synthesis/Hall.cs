/*
 * Adds echo and reverb in place to a mix whose X and Y are left and right, while W feeds the echo
 * and Z the room. AddEcho changes X, Y and W, AddRoom only X and Y, so neither hears the other.
 */
namespace Engine.Synthesis;

/// <summary>What a room adds to the sound played in it.</summary>
static class Hall
{
    const int Rate = Synth.Rate;

    /// <summary>Adds echoes from the right and the left in turn. Each pair is duller than the last.</summary>
    public static void AddEcho(Span<Vector4> mix, int distance, float again)
    {
        var other = new float[mix.Length];
        var soft = 0f;
        for (var i = distance; i < mix.Length; i++)
        {
            soft += 0.35f * (mix[i - distance].W - soft);
            other[i] = soft;
            // What went right one distance ago now goes left and back into W, which the loop reads
            // again later: with again 0.5, and softening aside, right 1, left 0.5, right 0.5, left
            // 0.25.
            var back = other[i - distance] * again;
            mix[i] += new Vector4(back, soft, 0, back);
        }
    }

    /// <summary>A reverb of eight delays that feed each other, behind two short ones that blur the attack.</summary>
    public static void AddRoom(Span<Vector4> mix, double seconds)
    {
        // One less than a power of two, so that & wraps indices, negative ones too; each delay
        // must fit in the buffer.
        const int Last = 4095;
        // The loss in one pass, adding up to a thousandth after the given seconds: for 1 s, a
        // delay of 1433 keeps about 0.81.
        float Keep(int delay) => (float)Math.Pow(0.001, delay / (seconds * Rate));
        var keep1 = new Vector4(Keep(1433), Keep(1601), Keep(1867), Keep(2053));
        var keep2 = new Vector4(Keep(2251), Keep(2399), Keep(2617), Keep(2797));
        var long1 = new Vector4[Last + 1];
        var long2 = new Vector4[Last + 1];
        var short1 = new float[Last + 1];
        var short2 = new float[Last + 1];
        var soft1 = Vector4.Zero;
        var soft2 = Vector4.Zero;
        for (var i = 0; i < mix.Length; i++)
        {
            var entering = new Vector4(Blur(short2, i, 557, Blur(short1, i, 241, mix[i].Z)));
            var late1 = new Vector4(long1[(i - 1433) & Last].X, long1[(i - 1601) & Last].Y, long1[(i - 1867) & Last].Z, long1[(i - 2053) & Last].W);
            var late2 = new Vector4(long2[(i - 2251) & Last].X, long2[(i - 2399) & Last].Y, long2[(i - 2617) & Last].Z, long2[(i - 2797) & Last].W);
            soft1 += 0.55f * (late1 - soft1);
            soft2 += 0.55f * (late2 - soft2);
            // A quarter of the sum is 2/8 for eight delays, which mixes them without adding
            // energy; another number of delays needs another divisor.
            var shared = new Vector4(Vector4.Dot(soft1 + soft2, Vector4.One) / 4);
            long1[i & Last] = entering + (soft1 - shared) * keep1;
            long2[i & Last] = entering + (soft2 - shared) * keep2;
            var heard = (soft1 - soft2) * 0.5f;
            mix[i] += new Vector4(heard.X + heard.Z, heard.Y + heard.W, 0, 0);
        }

        static float Blur(float[] line, int i, int delay, float sample)
        {
            var old = line[(i - delay) & Last];
            var next = sample + 0.6f * old;
            line[i & Last] = next;
            return old - 0.6f * next;
        }
    }
}
