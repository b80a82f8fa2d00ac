using System.Globalization;

namespace Engine.Synthesis;

/// <summary>A parsed recipe: its settings, and all its notes with times in seconds.</summary>
sealed class Score
{
    sealed record Chord(double Beat, int Root, int Bass, int[] Tones);

    static readonly Dictionary<string, int[]> ChordShapes = new()
    {
        [""] = [0, 4, 7], ["m"] = [0, 3, 7], ["7"] = [0, 4, 7, 10], ["maj7"] = [0, 4, 7, 11], ["m7"] = [0, 3, 7, 10], ["5"] = [0, 7],
        ["6"] = [0, 4, 7, 9], ["m6"] = [0, 3, 7, 9], ["sus4"] = [0, 5, 7], ["sus2"] = [0, 2, 7], ["7sus4"] = [0, 5, 7, 10],
        ["9"] = [0, 2, 4, 10],
        ["add9"] = [0, 2, 4, 7], ["m7b5"] = [0, 3, 6, 10], ["dim"] = [0, 3, 6], ["dim7"] = [0, 3, 6, 9], ["aug"] = [0, 4, 8],
    };

    readonly Dictionary<string, Instrument[]> _instruments =
        ToneSource.Names.ToDictionary(name => name, name => new[] { new Instrument(name, Instrument.DefaultSettings) });
    readonly Dictionary<string, Dictionary<string, List<string>>> _sections = []; // for each section, the bars of its parts
    readonly Dictionary<string, double> _speechEnds = []; // until when each voice speaks
    string[] _sectionOrder = [];

    /// <summary>Everything that can be set for a whole recipe, with its usual value. content/sound/format.md says what each does.</summary>
    public Dictionary<string, double> Settings { get; } = new()
    {
        ["tempo"] = 100, ["beats"] = 4, ["swing"] = 0, ["tune"] = 0, ["speed"] = 1, ["loud"] = -20, ["peak"] = -3.5,
        ["hall"] = 1, ["delay"] = 0.75, ["again"] = 0.35, ["loop"] = 0, ["cut"] = 0,
    };
    public List<Note> Notes { get; private set; } = [];

    /// <summary>Length of the written bars in seconds; 0 in a recipe of timed lines.</summary>
    public double Length { get; private set; }

    public static Score Read(string recipe, Func<string, string> read, string take = "")
    {
        var score = new Score();
        score.ReadLines(read("ensemble"), read);
        // The first part is shared by all takes. Each of the others starts with the name of its take.
        var parts = ("\n" + recipe).Split("\ntake ");
        score.ReadLines(parts[0] + parts.Skip(1).FirstOrDefault(text => text.Split(null, 2)[0] == take)?[take.Length..], read);
        var beat = 0.0;
        var speed = score.Settings["speed"];
        var tune = score.Settings["tune"];
        foreach (var name in score._sectionOrder.Length > 0 ? score._sectionOrder : [.. score._sections.Keys])
            beat += score.PlaySection(score._sections[name], beat);
        if (score.Notes.Count == 0)
            throw new FormatException($"Nothing to play in take '{take}'");
        score.Length = score.SecondsAt(beat) / speed;
        score.Notes = [.. score.Notes.Select(note => note with
            { Time = note.Time / speed, Length = note.Length / speed, Pitch = note.Pitch + tune, SlideTo = note.SlideTo + tune })];
        return score;
    }

    void ReadLines(string text, Func<string, string> read)
    {
        Dictionary<string, List<string>>? parts = null;
        HashSet<string> written = [];
        foreach (var raw in text.Split('\n'))
        {
            // "#" opens a comment only at the start of a word: it is also the sharp of f#5.
            var line = raw.StartsWith('#') ? "" : raw.Split(" #")[0].Trim();
            var words = line.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
            try
            {
                if (words.Length == 0)
                    continue;
                if (words[0] == "use")
                    ReadLines(read(words[1]), read);
                else if (words[0] == "play")
                    _sectionOrder = words[1..];
                else if (words[0] == "section")
                {
                    _sections[words[1]] = parts = words.Length > 3 ? new(_sections[words[3]]) : [];
                    written = [];
                }
                else if (words[0] == "move" && parts!.Remove(words[1], out var moved))
                    parts[words[2]] = moved;
                else if (words[0] == "say")
                    Say(words[1], string.Join(' ', words[2..]));
                else if (words.Length > 1 && words[1] == "=")
                    _instruments[words[0]] = [.. string.Join(' ', words[2..]).Split(" & ").SelectMany(layer => ReadLayers(layer.Split(' ')))];
                else if (line.Contains('|'))
                {
                    parts ??= _sections[""] = [];
                    // If the section is a copy of another one, a part's first line replaces its copied bars. Further lines add bars.
                    if (written.Add(words[0]))
                        parts[words[0]] = [];
                    foreach (var bar in line.Split('|')[1..^1])
                        parts[words[0]].Add(bar.Trim() == "%" ? parts[words[0]][^1] : bar);
                }
                else if (char.IsDigit(line[0]) || line[0] == '.')
                    ReadTimedLine(ParseNumber(words[0]), words);
                else if (Settings.ContainsKey(words[0]))
                    Settings[words[0]] = words.Length > 1 ? ParseNumber(words[1]) : 1;
                else
                    throw new FormatException($"'{words[0]}' is unknown");
            }
            catch (Exception error) when (error is FormatException or KeyNotFoundException or IndexOutOfRangeException)
            {
                throw new FormatException($"{error.Message} (line \"{line}\")", error);
            }
        }
    }

    Instrument[] ReadLayers(string[] words) => [.. _instruments[words[0]].Select(layer => layer.With(words.Skip(1)))];

    /// <summary>A timed line: when, instrument, pitches, perhaps a length, then settings.</summary>
    void ReadTimedLine(double time, string[] words)
    {
        var settingsStart = words.Length > 3 && !char.IsLetter(words[3][0]) ? 4 : 3;
        var layers = ReadLayers([words[1], .. words[settingsStart..]]);
        for (var i = 0; i < layers[0]["times"]; i++)
            foreach (var (j, word) in words[2].Split('+').Index())
                foreach (var layer in layers)
                {
                    var slide = word.Split('>').Select(end => (end == "x" ? layer["pitch"] : ParsePitch(end)) + i * layer["step"]).ToArray();
                    var start = time + i * layer["every"] + j * layer["strum"];
                    AddNote(new(start, settingsStart == 4 ? ParseNumber(words[3]) : layer["length"], slide[0], slide[^1], i * layer["fade"], layer));
                }
    }

    void Say(string who, string words)
    {
        var start = _speechEnds.GetValueOrDefault(who);
        var length = Speech.LengthOf(words) / _instruments[who][0]["pace"];
        foreach (var layer in _instruments[who])
            AddNote(new(start, length, layer["pitch"], layer["pitch"], 0, layer, words));
        _speechEnds[who] = start + length;
    }

    void AddNote(Note note)
    {
        var v = note.Instrument;
        var random = new NoiseGenerator(Notes.Count);
        var delay = v["loose"] * (1 + random.Next()) / 2;
        var pitchOffset = v["up"] + v["stray"] * random.Next();
        // Loose playing also varies the loudness, by up to 1.5 dB for every 10 ms of "loose".
        var level = note.Level + 150 * v["loose"] * random.Next();
        Notes.Add(note with { Time = note.Time + delay, Pitch = note.Pitch + pitchOffset, SlideTo = note.SlideTo + pitchOffset, Level = level });
    }

    /// <summary>Plays a section from a beat on and returns its length in beats.</summary>
    double PlaySection(Dictionary<string, List<string>> parts, double start)
    {
        var bars = parts.Values.Max(part => part.Count);
        var chords = SplitBars(parts.GetValueOrDefault("chords", []), bars).Where(at => at.Cell != "-")
            .Select(at => ReadChord(at.Cell, at.Beat)).ToList();
        foreach (var (part, written) in parts.Where(part => part.Key != "chords"))
        {
            var lastNotesStart = Notes.Count; // where the notes begin that "-" makes longer
            foreach (var (cell, beat, span) in SplitBars(written, bars))
            {
                var from = SecondsAt(start + beat);
                var until = SecondsAt(start + beat + span);
                if (cell == "-")
                {
                    for (var i = lastNotesStart; i < Notes.Count; i++)
                        Notes[i] = Notes[i] with { Length = (until - Notes[i].Time) * Notes[i].Instrument["gate"] };
                    continue;
                }
                lastNotesStart = Notes.Count;
                var level = cell[^1] switch { '!' or 'X' => 3, '?' or 'o' => -5, _ => 0 };
                var chord = chords.LastOrDefault(chord => chord.Beat <= beat + 1e-6);
                foreach (var layer in cell == "." ? [] : _instruments[part])
                    foreach (var (i, pitch) in cell.TrimEnd('!', '?').Split('+').SelectMany(word => Pitches(word, layer, chord)).Index())
                        AddNote(new(from + i * layer["strum"], (until - from) * layer["gate"], pitch, pitch, level, layer));
            }
        }
        return bars * Settings["beats"];
    }

    /// <summary>
    /// Splits the bars of a part into cells (notes, chords, hits or rests), with their start and length in beats.
    /// All cells of a bar are equally long. A part with too few bars is repeated.
    /// </summary>
    IEnumerable<(string Cell, double Beat, double Span)> SplitBars(List<string> written, int bars)
    {
        for (var bar = 0; bar < bars && written.Count > 0; bar++)
        {
            var words = written[bar % written.Count].Split(' ', StringSplitOptions.RemoveEmptyEntries);
            var cells = words.SelectMany(SplitHits).ToArray();
            for (var i = 0; i < cells.Length; i++)
                yield return (cells[i], (bar + (double)i / cells.Length) * Settings["beats"], Settings["beats"] / cells.Length);
        }
    }

    /// <summary>Returns the letters of a word that only has hits and rests, such as "x.x-". Any other word is a single cell.</summary>
    static IEnumerable<string> SplitHits(string word) => word.All("xXo.-".Contains) ? word.Select(hit => hit.ToString()) : [word];

    static IEnumerable<double> Pitches(string word, Instrument instrument, Chord? chord)
    {
        if (char.IsLower(word[0]) || word == "X")
            return [word is "x" or "X" or "o" ? instrument["pitch"] : ParsePitch(word)];
        if (chord is null)
            throw new FormatException($"'{word}' needs chords");
        var from = (int)instrument["from"];
        var tones = Enumerable.Range(from, 48).Where(pitch => chord.Tones.Contains(pitch % 12));
        return word[0] switch
        {
            'R' => [from + (chord.Bass + 120 - from) % 12],
            'F' => [from + (chord.Root + 127 - from) % 12],
            // Chords of four tones leave the root to the bass, as it would clash with its neighbours.
            '*' => tones.Take(chord.Tones.Length).Where(pitch => chord.Tones.Length < 4 || pitch % 12 != chord.Root)
                .Select(pitch => (double)pitch),
            _ => [tones.ElementAt(word[0] - '1')],
        };
    }

    static Chord ReadChord(string name, double beat)
    {
        var nameAndBass = name.Split('/');
        var hasSign = nameAndBass[0].Length > 1 && nameAndBass[0][1] is '#' or 'b';
        var letters = hasSign ? 2 : 1;
        var root = Tone(nameAndBass[0][..letters]);
        var bass = nameAndBass.Length > 1 ? Tone(nameAndBass[1]) : root;
        var shape = ChordShapes[nameAndBass[0][letters..]];
        return new(beat, root, bass, [.. shape.Select(step => (root + step) % 12)]);

        static int Tone(string letter) => (int)ParsePitch(letter.ToLowerInvariant() + "4") % 12;
    }

    double SecondsAt(double beat)
    {
        var wholeBeats = Math.Floor(beat);
        var fraction = beat - Math.Floor(beat);
        var swing = Settings["swing"];
        fraction = fraction < 0.5 ? fraction * (1 + 2 * swing) : 0.5 + swing + (fraction - 0.5) * (1 - 2 * swing);
        return (wholeBeats + fraction) * 60 / Settings["tempo"];
    }

    /// <summary>Reads a note name such as bb3 or f#5, or a frequency in Hz, as a note number.</summary>
    public static double ParsePitch(string word)
    {
        if (char.IsDigit(word[0]))
            return 69 + 12 * Math.Log2(ParseNumber(word) / 440);
        var tone = "c d ef g a b".IndexOf(word[0]);
        if (tone < 0 || !char.IsDigit(word[^1]))
            throw new FormatException($"'{word}' is no note");
        return tone + word.Count(c => c == '#') - word[1..].Count(c => c == 'b') + 12 * (word[^1] - '0' + 1);
    }

    public static double ParseNumber(string word) =>
        double.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out var value) ? value : ParsePitch(word);
}
