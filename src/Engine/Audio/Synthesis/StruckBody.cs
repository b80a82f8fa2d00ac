namespace Engine.Synthesis;

/// <summary>
/// The sound of something that is struck: up to eight fading tones. Each is a vector that is rotated and shortened a little with every sample.
/// </summary>
static class StruckBody
{
    /// <summary>For each tone its frequency, strength and ringing time, as multiples of those of the lowest.</summary>
    public static readonly Dictionary<string, (double Height, double Strength, double Ring)[]> Shapes = new()
    {
        ["bar"] = [(1, 1, 1), (3.93, 0.3, 0.3), (9.2, 0.12, 0.12)],
        ["block"] = [(1, 1, 1), (1.42, 0.6, 0.7), (2.56, 0.4, 0.5), (3.9, 0.25, 0.3)],
        ["skin"] = [(1, 1, 1), (1.59, 0.5, 0.6), (2.14, 0.3, 0.45), (2.65, 0.2, 0.35), (3.6, 0.12, 0.25)],
        ["chime"] = [(1, 1, 1), (2.76, 0.35, 0.5), (5.4, 0.18, 0.25), (8.93, 0.08, 0.12)],
        ["brass"] = [(1, 1, 1), (1.19, 0.5, 0.9), (1.56, 0.4, 0.8), (2, 0.6, 0.8), (2.74, 0.45, 0.5), (3.76, 0.3, 0.4), (5.2, 0.2, 0.25)],
        ["dome"] = [(1, 1, 1), (1.009, 0.8, 0.95), (2.62, 0.7, 0.6), (2.65, 0.5, 0.6), (4.9, 0.4, 0.35), (7.4, 0.25, 0.2)],
        ["glass"] = [(1, 1, 1), (2.32, 0.7, 0.7), (4.25, 0.5, 0.5), (6.63, 0.35, 0.35), (9.38, 0.25, 0.25)],
        ["plate"] = [(1, 1, 1), (1.47, 0.8, 0.9), (2.09, 0.7, 0.8), (2.56, 0.6, 0.7), (3.39, 0.5, 0.55), (4.2, 0.4, 0.45),
            (5.9, 0.35, 0.35)],
    };

    public static FillBlock For(Note note)
    {
        var tones = Shapes[note.Instrument.Source];
        var ringSetting = note.Instrument["ring"];
        var ring = ringSetting > 0 ? ringSetting : 0.5;
        var bright = note.Instrument["bright"];
        var frequency = 0.0;
        var x = new Vector4[2];
        var y = new Vector4[2];
        var cos = new Vector4[2];
        var sin = new Vector4[2];
        for (var i = 0; i < tones.Length; i++)
            x[i / 4][i % 4] = (float)(0.4 * tones[i].Strength * Math.Pow(tones[i].Height, 3 * bright - 1.5));
        return (block, to) =>
        {
            for (var i = 0; to != frequency && i < tones.Length; i++)
            {
                var turn = Math.Tau * to * tones[i].Height / Synth.Rate;
                var shrink = turn > 2.6 ? 0 : Math.Pow(0.001, 1 / (ring * tones[i].Ring * Synth.Rate));
                cos[i / 4][i % 4] = (float)(shrink * Math.Cos(turn));
                sin[i / 4][i % 4] = (float)(shrink * Math.Sin(turn));
            }
            frequency = to;
            var x0 = x[0];
            var y0 = y[0];
            var x1 = x[1];
            var y1 = y[1];
            var c0 = cos[0];
            var s0 = sin[0];
            var c1 = cos[1];
            var s1 = sin[1];
            foreach (ref var sample in block)
            {
                (x0, y0) = (x0 * c0 - y0 * s0, x0 * s0 + y0 * c0);
                (x1, y1) = (x1 * c1 - y1 * s1, x1 * s1 + y1 * c1);
                sample = Vector4.Dot(y0 + y1, Vector4.One);
            }
            x[0] = x0;
            y[0] = y0;
            x[1] = x1;
            y[1] = y1;
        };
    }
}
