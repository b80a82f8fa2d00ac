namespace Engine.Synthesis;

/// <summary>Babble: a buzzing tone shaped by a throat that moves from letter to letter.</summary>
static class Speech
{
    /// <summary>For each letter: three resonances of the throat in Hz, then the strength of tone, breath and hiss, and the frequency of the hiss.</summary>
    static readonly Dictionary<char, float[]> Letters = new()
    {
        ['a'] = [800, 1250, 2600, 1, 0, 0, 0], ['e'] = [500, 1900, 2600, 1, 0, 0, 0], ['i'] = [300, 2300, 3100, 1, 0, 0, 0],
        ['o'] = [480, 880, 2500, 1, 0, 0, 0], ['u'] = [330, 900, 2300, 1, 0, 0, 0], ['h'] = [500, 1500, 2500, 0, 0.5f, 0, 0],
        ['m'] = [270, 1000, 2200, 0.4f, 0, 0, 0], ['n'] = [270, 1500, 2500, 0.4f, 0, 0, 0], ['l'] = [360, 1300, 2800, 0.6f, 0, 0, 0],
        ['r'] = [340, 1100, 1500, 0.6f, 0, 0, 0], ['w'] = [300, 650, 2200, 0.6f, 0, 0, 0], ['y'] = [270, 2150, 3000, 0.6f, 0, 0, 0],
        ['b'] = [200, 800, 2200, 0.1f, 0, 0.1f, 900], ['d'] = [200, 1700, 2600, 0.1f, 0, 0.15f, 4000],
        ['g'] = [200, 2000, 2400, 0.1f, 0, 0.15f, 2000],
        ['p'] = [300, 800, 2200, 0, 0, 0.3f, 900], ['t'] = [300, 1700, 2600, 0, 0, 0.35f, 4500],
        ['k'] = [300, 2000, 2400, 0, 0, 0.35f, 2200],
        ['s'] = [300, 1700, 2600, 0, 0, 0.3f, 6500], ['c'] = [300, 1900, 2600, 0, 0, 0.3f, 3200],
        ['f'] = [300, 1000, 2300, 0, 0, 0.12f, 5000],
        ['z'] = [300, 1700, 2600, 0.3f, 0, 0.15f, 6000],
    };

    public static Fill For(Note note)
    {
        var (v, path) = (note.Instrument, MovesOf(note));
        var (buzz, dice, throat, hiss) = (Wave.For(note), new Jitter(7), new Filter[3], new Filter());
        var (size, lilt, growl, air, time, phase, next) = (v["size"], v["lilt"], v["growl"], (float)v["air"], 0.0, 0.0, 1);
        return (block, frequency) =>
        {
            while (next < path.Count - 1 && path[next].Time < time)
                next++;
            var (from, to) = (path[next - 1], path[next]);
            var part = (float)Math.Clamp((time - from.Time) / Math.Max(0.001, to.Time - from.Time), 0, 1);
            var mouth = from.Mouth.Zip(to.Mouth, (a, b) => a + part * (b - a)).ToArray();
            for (var i = 0; i < 3; i++)
                throat[i].Tune(mouth[i] / size, 5 + 4 * i);
            hiss.Tune(Math.Max(500, mouth[6]), 0.8);
            frequency *= Math.Pow(2, (lilt * (from.Melody + part * (to.Melody - from.Melody)) + growl * 0.6 * dice.Next()) / 12);
            buzz(block, frequency);
            // A rough voice gets softer in every other period.
            var rough = (float)(1 - growl * (0.5 + 0.5 * Math.Sin(Math.PI * (phase += frequency * block.Length / Synth.Rate))));
            foreach (ref var sample in block)
            {
                var noise = dice.Next();
                var breath = rough * mouth[3] * sample + (mouth[4] + air * mouth[3]) * noise * 0.3f;
                sample = throat[0].Pass(breath).Band + 0.7f * throat[1].Pass(breath).Band + 0.5f * throat[2]
                    .Pass(breath).Band + 0.4f * mouth[5] * hiss.Pass(noise).Band;
            }
            time += (double)block.Length / Synth.Rate;
        };
    }

    /// <summary>Returns the shapes of the mouth over time.</summary>
    static List<(double Time, float[] Mouth, double Melody)> MovesOf(Note note)
    {
        var (start, unit, path) = (0.0, note.Length / Units(note.Words), new List<(double Time, float[] Mouth, double Melody)>());
        foreach (var (letters, melody, length) in note.Words.Split(' ').Select(Syllable))
        {
            // Consonants take a fixed time, the vowels share the rest; "." is a pause.
            var vowels = letters.Count("aeiou.".Contains);
            var brief = Math.Min(0.07, 0.45 * length * unit / Math.Max(1, letters.Length - vowels));
            foreach (var letter in letters)
            {
                var end = start + ("aeiou.".Contains(letter) ? (length * unit - (letters.Length - vowels) * brief) / vowels : brief);
                if (Letters.TryGetValue(letter, out var shape))
                {
                    // Stops keep the mouth closed and open it with a burst.
                    var (stops, edge) = ("pbtdkg".Contains(letter), Math.Min(shape[3] < 0.2 ? 0.004 : 0.02, (end - start) / 3));
                    float[] closed = stops ? [.. shape[..5], 0, shape[6]] : shape;
                    path.AddRange([(start + edge, closed, melody), (end - (stops ? 0.022 : edge), closed, melody - 0.8),
                        (end - (stops ? 0.018 : edge), shape, melody - 0.8)]);
                }
                start = end;
            }
        }
        return path;
    }

    /// <summary>
    /// Splits a syllable: "la+3:2" has the letters "la", is 3 semitones higher than usual (times the voice's "lilt"), and lasts twice as long.
    /// </summary>
    static (string Letters, double Melody, double Length) Syllable(string word)
    {
        var parts = word.Split(':');
        var letters = parts[0].Split('+', '-')[0];
        return (letters, letters == parts[0] ? 0 : Score.Number(parts[0][letters.Length..]), parts.Length > 1 ? Score.Number(parts[1]) : 1);
    }

    public static double Units(string words) => words.Split(' ').Sum(word => Syllable(word).Length);
}
