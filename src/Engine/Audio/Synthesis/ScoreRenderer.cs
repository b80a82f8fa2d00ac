using System.Runtime.InteropServices;

namespace Engine.Synthesis;

/// <summary>Plays a score's notes, adds echo and reverb, and brings the whole to its loudness.</summary>
static class ScoreRenderer
{
    const int Rate = Synth.Rate, BlockSamples = 32;

    /// <summary>Stereo samples of 16 bits, left and right in turn.</summary>
    public static short[] Render(Score score)
    {
        var settings = score.Settings;
        var isLoop = score.Settings["loop"] > 0;
        var hasReverb = score.Notes.Any(note => note.Instrument["room"] > 0);
        var hasEcho = score.Notes.Any(note => note.Instrument["echo"] > 0);
        var end = Math.Max(score.Length, score.Notes.Max(note => note.Time + DurationOf(note)));
        if (hasReverb || hasEcho)
            end += settings["hall"];
        var seconds = isLoop ? score.Length : end;
        if (settings["cut"] > 0)
            seconds = settings["cut"];
        var length = (int)Math.Round(seconds * Rate);
        if (length <= 0)
            throw new FormatException("A loop needs bars or a cut");
        // Per sample: left, right, what goes to the reverb, what goes to the echo.
        using var buffer = new MixBuffer(Math.Max(length, (int)((end + 0.01) * Rate)));
        Play(score.Notes, buffer);
        var mix = buffer.Samples;
        if (hasEcho)
            RoomEffects.AddEcho(mix, (int)(settings["delay"] * 60 / settings["tempo"] * Rate), (float)settings["again"]);
        if (hasReverb)
            RoomEffects.AddReverb(mix, settings["hall"]);

        var sound = TakeStereo(mix);
        sound = isLoop ? MakeSeamless(sound, 2 * length) : TrimEnd(sound[..(2 * length)]);
        Loudness.Set(sound, settings["loud"], GainOf(settings["peak"]));
        var samples = new short[sound.Length];
        for (var i = 0; i < samples.Length; i++)
            samples[i] = (short)MathF.Round(Math.Clamp(sound[i], -1, 1) * short.MaxValue);
        return samples;
    }

    /// <summary>
    /// Plays the notes on several threads without a copy of the mix for each. Time is divided into parts that are longer than any note, so
    /// the notes of every other part never overlap. The parts depend on the notes alone, so that samples are always added in the same order.
    /// </summary>
    static void Play(List<Note> notes, MixBuffer buffer)
    {
        var span = Math.Max(3, notes.Max(DurationOf) + 0.01);
        var parts = notes.GroupBy(note => (int)(note.Time / span)).ToLookup(part => part.Key % 2);
        foreach (var half in parts)
            Parallel.ForEach(half, part =>
            {
                foreach (var note in part)
                    Play(note, buffer.Samples[(int)(note.Time * Rate)..]);
            });
    }

    /// <summary>Returns only left and right, moved together within the memory of the mix, as that is large: 60 MB for a track.</summary>
    static Span<float> TakeStereo(Span<Vector4> mix)
    {
        var sound = MemoryMarshal.Cast<Vector4, float>(mix);
        for (var i = 0; i < mix.Length; i++)
            (sound[2 * i], sound[2 * i + 1]) = (sound[4 * i], sound[4 * i + 1]);
        return sound[..(2 * mix.Length)];
    }

    /// <summary>What rings on after the end is added to the start, so that the seam cannot be heard.</summary>
    static Span<float> MakeSeamless(Span<float> sound, int length)
    {
        for (var i = length; i < sound.Length; i++)
            sound[i % length] += sound[i];
        sound = sound[..length];
        // Starts up to 10 ms early, where the wave is nearest to silence.
        var shift = 0;
        var quietest = float.MaxValue;
        for (var i = 2; i <= Rate / 50; i += 2)
        {
            var size = Math.Abs(sound[^i]) + Math.Abs(sound[^(i - 1)]);
            if (size < quietest)
            {
                shift = i;
                quietest = size;
            }
        }
        var moved = sound[^shift..].ToArray();
        sound[..^shift].CopyTo(sound[shift..]);
        moved.CopyTo(sound);
        return sound;
    }

    /// <summary>Ends where nothing more is heard, with a short fade.</summary>
    static Span<float> TrimEnd(Span<float> sound)
    {
        var loudest = 0f;
        foreach (var sample in sound)
            loudest = Math.Max(loudest, Math.Abs(sample));
        while (sound.Length > 2 && Math.Max(Math.Abs(sound[^1]), Math.Abs(sound[^2])) < 0.002f * loudest)
            sound = sound[..^2];
        var pairs = sound.Length / 2;
        var fade = Math.Min(sound.Length / 2, Rate / 50f);
        for (var i = 2 * (pairs - (int)fade); i < sound.Length; i++)
            sound[i] *= Math.Min(1, (pairs - 1 - i / 2) / fade);
        return sound;
    }

    public static float GainOf(double decibels) => (float)Math.Pow(10, decibels / 20);

    static double DurationOf(Note note)
    {
        var length = note.Length + note.Instrument["release"];
        var ring = note.Instrument["ring"];
        return ring > 0 ? Math.Min(length, ring) : length;
    }

    static void Play(Note note, Span<Vector4> mix)
    {
        var v = note.Instrument;
        var panAngle = (v["pan"] + 1) * Math.PI / 4;
        var levels = new Vector4((float)Math.Cos(panAngle), (float)Math.Sin(panAngle), (float)v["room"], (float)v["echo"]) * GainOf(v["level"] + note.Level);
        var fill = ToneSource.For(note);

        var bend = v["bend"];
        var bendTime = v["bendtime"];
        var vibrato = v["vib"];
        var vibratoRate = v["vibrate"];
        var vibratoWait = v["vibwait"];
        var lastPitch = double.NaN;
        var frequency = 0.0;

        // The envelope: the factors are per block.
        var attack = v["attack"];
        var decay = v["ring"] > 0 && !ToneSource.FadesOut(v.Source) ? Math.Pow(0.001, BlockSamples / (v["ring"] * Rate)) : 1;
        var release = Math.Pow(0.001, BlockSamples / (v["release"] * Rate));
        var tremolo = v["shake"];
        var tremoloRate = v["shakerate"];
        var strength = 1.0;
        var gain = 0f;

        // A filter whose frequency is 0 is off.
        var lowPass = new Filter();
        var below = v["below"];
        var sweep = v["sweep"];
        var sweepTime = v["sweeptime"];
        var highPass = new Filter();
        var above = v["above"];
        highPass.Tune(above, 0.7);
        var drive = (float)v["drive"] * 8;

        Span<float> block = stackalloc float[BlockSamples];
        var blocks = (int)(DurationOf(note) * Rate / BlockSamples) + 1;
        for (var b = 0; b < blocks; b++)
        {
            var time = (double)b * BlockSamples / Rate;
            var pitch = note.Pitch + (note.SlideTo - note.Pitch) * Math.Min(1, time / note.Length) + bend * RemainingPart(time / bendTime);
            if (vibrato > 0 && time > vibratoWait)
                pitch += vibrato * Math.Min(1, (time - vibratoWait) * 4) * Math.Sin(time * vibratoRate * Math.Tau);
            if (pitch != lastPitch)
            {
                frequency = ToneSource.Frequency(pitch);
                lastPitch = pitch;
            }
            fill(block, frequency);

            var isSweeping = sweep != 0 && time < sweepTime + 0.01;
            if (below > 0 && (b == 0 || isSweeping))
                lowPass.Tune(below * Math.Pow(2, sweep * RemainingPart(time / sweepTime)), 0.7);
            strength *= time > note.Length ? decay * release : decay;
            var targetGain = b == blocks - 1 ? 0 : strength * Math.Min(1, (time + (double)BlockSamples / Rate) / attack);
            if (tremolo > 0)
                targetGain *= 1 - tremolo * (0.5 + 0.5 * Math.Sin(time * tremoloRate * Math.Tau));
            var step = ((float)targetGain - gain) / BlockSamples;
            var target = mix.Slice(b * BlockSamples, BlockSamples);
            for (var i = 0; i < target.Length; i++)
            {
                gain += step;
                var sample = block[i];
                if (below > 0)
                    sample = lowPass.Pass(sample).Low;
                if (above > 0)
                    sample = highPass.Pass(sample).High;
                sample *= gain;
                target[i] += levels * (drive > 0 ? MathF.Tanh(sample * (1 + drive)) / (1 + drive / 3) : sample);
            }
        }
    }

    /// <summary>How much of a pitch bend or filter sweep is left after this share of its time. Falls from 1 to 0, fast at first.</summary>
    static double RemainingPart(double passed) => passed >= 1 ? 0 : (1 - passed) * (1 - passed);
}
