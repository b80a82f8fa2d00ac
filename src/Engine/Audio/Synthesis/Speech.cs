namespace Engine.Synthesis;

/// <summary>Babble: a buzzing tone shaped by a throat that moves from letter to letter.</summary>
static class Speech
{
    /// <summary>How the mouth forms a sound.</summary>
    /// <param name="Low">The frequency of the throat's lowest resonance in Hz. The next ones are <paramref name="Middle"/> and <paramref name="High"/>.</param>
    /// <param name="Tone">The strength of the vocal cords' tone.</param>
    /// <param name="Breath">The strength of the noise that passes through the throat.</param>
    /// <param name="Hiss">The strength of the noise that arises between tongue, teeth and lips, around <paramref name="HissPitch"/> in Hz.</param>
    readonly record struct Mouth(float Low, float Middle, float High, float Tone = 0, float Breath = 0, float Hiss = 0, float HissPitch = 0)
    {
        /// <summary>Returns the shape on the way to another one, after this part of it.</summary>
        public Mouth Towards(in Mouth to, float part)
        {
            return new(Mix(Low, to.Low), Mix(Middle, to.Middle), Mix(High, to.High), Mix(Tone, to.Tone), Mix(Breath, to.Breath),
                Mix(Hiss, to.Hiss), Mix(HissPitch, to.HissPitch));

            float Mix(float from, float to) => from + part * (to - from);
        }
    }

    static readonly Dictionary<char, Mouth> Letters = new()
    {
        ['a'] = new(800, 1250, 2600, Tone: 1), ['e'] = new(500, 1900, 2600, Tone: 1), ['i'] = new(300, 2300, 3100, Tone: 1),
        ['o'] = new(480, 880, 2500, Tone: 1), ['u'] = new(330, 900, 2300, Tone: 1), ['h'] = new(500, 1500, 2500, Breath: 0.5f),
        ['m'] = new(270, 1000, 2200, Tone: 0.4f), ['n'] = new(270, 1500, 2500, Tone: 0.4f), ['l'] = new(360, 1300, 2800, Tone: 0.6f),
        ['r'] = new(340, 1100, 1500, Tone: 0.6f), ['w'] = new(300, 650, 2200, Tone: 0.6f), ['y'] = new(270, 2150, 3000, Tone: 0.6f),
        ['b'] = new(200, 800, 2200, Tone: 0.1f, Hiss: 0.1f, HissPitch: 900),
        ['d'] = new(200, 1700, 2600, Tone: 0.1f, Hiss: 0.15f, HissPitch: 4000),
        ['g'] = new(200, 2000, 2400, Tone: 0.1f, Hiss: 0.15f, HissPitch: 2000),
        ['p'] = new(300, 800, 2200, Hiss: 0.3f, HissPitch: 900),
        ['t'] = new(300, 1700, 2600, Hiss: 0.35f, HissPitch: 4500),
        ['k'] = new(300, 2000, 2400, Hiss: 0.35f, HissPitch: 2200),
        ['s'] = new(300, 1700, 2600, Hiss: 0.3f, HissPitch: 6500),
        ['c'] = new(300, 1900, 2600, Hiss: 0.3f, HissPitch: 3200),
        ['f'] = new(300, 1000, 2300, Hiss: 0.12f, HissPitch: 5000),
        ['z'] = new(300, 1700, 2600, Tone: 0.3f, Hiss: 0.15f, HissPitch: 6000),
    };

    public static FillBlock For(Note note)
    {
        var v = note.Instrument;
        var size = v["size"];
        var lilt = v["lilt"];
        var growl = v["growl"];
        var air = (float)v["air"];
        var vocalCords = Waveform.For(note);
        var random = new NoiseGenerator(7);
        var low = new Filter();
        var middle = new Filter();
        var high = new Filter();
        var hiss = new Filter();
        var path = MouthMovesOf(note);
        var next = 1;       // the index of the shape in the path that the mouth moves to
        var time = 0.0;     // in seconds
        var periods = 0.0;  // of the vocal cords
        return (block, frequency) =>
        {
            while (next < path.Count - 1 && path[next].Time < time)
                next++;
            var from = path[next - 1];
            var to = path[next];
            var part = (float)Math.Clamp((time - from.Time) / Math.Max(0.001, to.Time - from.Time), 0, 1);
            var mouth = from.Mouth.Towards(to.Mouth, part);
            low.Tune(mouth.Low / size, 5);
            middle.Tune(mouth.Middle / size, 9);
            high.Tune(mouth.High / size, 13);
            hiss.Tune(Math.Max(500, mouth.HissPitch), 0.8);
            frequency *= Math.Pow(2, (lilt * (from.Melody + part * (to.Melody - from.Melody)) + growl * 0.6 * random.Next()) / 12);
            vocalCords(block, frequency);
            periods += frequency * block.Length / Synth.Rate;
            // A rough voice gets softer in every other period.
            var loudness = (float)(1 - growl * (0.5 + 0.5 * Math.Sin(Math.PI * periods)));
            foreach (ref var sample in block)
            {
                var noise = random.Next();
                var breath = loudness * mouth.Tone * sample + (mouth.Breath + air * mouth.Tone) * noise * 0.3f;
                sample = low.Pass(breath).Band + 0.7f * middle.Pass(breath).Band + 0.5f * high.Pass(breath).Band
                    + 0.4f * mouth.Hiss * hiss.Pass(noise).Band;
            }
            time += (double)block.Length / Synth.Rate;
        };
    }

    /// <summary>Returns the shapes of the mouth over time.</summary>
    static List<(double Time, Mouth Mouth, double Melody)> MouthMovesOf(Note note)
    {
        var path = new List<(double Time, Mouth Mouth, double Melody)>();
        var start = 0.0;
        var secondsPerUnit = note.Length / LengthOf(note.Words);
        foreach (var (letters, melody, length) in note.Words.Split(' ').Select(ParseSyllable))
        {
            // Consonants take a fixed time, the vowels share the rest; "." is a pause.
            var vowels = letters.Count("aeiou.".Contains);
            var consonants = letters.Length - vowels;
            var consonantTime = Math.Min(0.07, 0.45 * length * secondsPerUnit / Math.Max(1, consonants));
            var vowelTime = (length * secondsPerUnit - consonants * consonantTime) / vowels;
            foreach (var letter in letters)
            {
                var end = start + ("aeiou.".Contains(letter) ? vowelTime : consonantTime);
                if (Letters.TryGetValue(letter, out var shape))
                {
                    // These letters keep the mouth closed and open it with a burst.
                    var isStop = "pbtdkg".Contains(letter);
                    var closed = isStop ? shape with { Hiss = 0 } : shape;
                    var edge = Math.Min(shape.Tone < 0.2 ? 0.004 : 0.02, (end - start) / 3);
                    path.Add((start + edge, closed, melody));
                    path.Add((end - (isStop ? 0.022 : edge), closed, melody - 0.8));
                    path.Add((end - (isStop ? 0.018 : edge), shape, melody - 0.8));
                }
                start = end;
            }
        }
        return path;
    }

    /// <summary>
    /// Splits a syllable: "la+3:2" has the letters "la", is 3 semitones higher than usual (times the voice's "lilt"), and lasts twice as long.
    /// </summary>
    static (string Letters, double Melody, double Length) ParseSyllable(string word)
    {
        var parts = word.Split(':');
        var letters = parts[0].Split('+', '-')[0];
        var melody = letters == parts[0] ? 0 : Score.ParseNumber(parts[0][letters.Length..]);
        var length = parts.Length > 1 ? Score.ParseNumber(parts[1]) : 1;
        return (letters, melody, length);
    }

    public static double LengthOf(string words) => words.Split(' ').Sum(word => ParseSyllable(word).Length);
}
