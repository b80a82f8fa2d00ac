namespace Engine;

/// <summary>
/// Mixes all that is played, at 48 kHz in stereo. The host's sound device takes the samples on its own thread; without a device
/// everything else goes on just the same, because sounds end by the loop's clock.
/// </summary>
public static class Speaker
{
    public const int Rate = Synthesis.Synth.Rate;

    /// <summary>
    /// A sound that is started again within this many seconds isn't heard from its beginning, but joins the first one.
    /// Otherwise, pieces that land one frame after the other would buzz.
    /// </summary>
    const double JoinSeconds = .045;

    static readonly Lock Gate = new();
    static readonly List<Voice> Voices = [];
    static float _limiterGain = 1;

    /// <summary>Whether a device takes samples. Until then sounds are not even rendered.</summary>
    public static bool HasDevice
    {
        get;
        set
        {
            // A new device doesn't play sounds that are over by now.
            lock (Gate) RemoveFinished();
            field = value;
        }
    }

    internal static void Reset()
    {
        lock (Gate) Voices.Clear();
        _limiterGain = 1;
    }

    internal static void Start(Voice voice)
    {
        if (HasDevice) voice.Prepare();
        lock (Gate)
        {
            // Without a device nothing else removes finished sounds. Music of unknown length stays, as it would have to be rendered to know its end.
            if (!HasDevice) RemoveFinished();
            var simultaneous = Voices.Find(other => other.Sound == voice.Sound && voice.StartTime - other.Joined.StartTime < JoinSeconds);
            if (simultaneous is not null) voice.Join(simultaneous);
            Voices.Add(voice);
        }
    }

    static void RemoveFinished() => Voices.RemoveAll(static old => old.IsStopped || old.Sound.HasLength && old.IsOver);

    internal static void Stop(Voice voice) => voice.IsStopped = true;

    /// <summary>Fills a buffer with the next samples, left and right in turn. For the device's thread.</summary>
    public static void Read(Span<float> buffer)
    {
        buffer.Clear();
        lock (Gate)
        {
            foreach (var voice in Voices) voice.Joined.Loudest = 0;
            var kept = 0;
            for (var i = 0; i < Voices.Count; i++)
                if (Voices[i].Mix(buffer)) Voices[kept++] = Voices[i];
            Voices.RemoveRange(kept, Voices.Count - kept);
        }
        Limit(buffer);
    }

    /// <summary>Many loud sounds at once are turned down together, and come back within a second, instead of being cut off.</summary>
    static void Limit(Span<float> buffer)
    {
        const float MaxSample = 0.97f;
        const int PartSamples = 128;
        while (buffer.Length > 0)
        {
            var part = buffer[..Math.Min(PartSamples, buffer.Length)];
            var loudest = 0f;
            foreach (var sample in part) loudest = Math.Max(loudest, Math.Abs(sample));
            var targetGain = Math.Min(Math.Min(1, _limiterGain + 0.0015f), loudest > MaxSample ? MaxSample / loudest : 1);
            if (targetGain < 1 || _limiterGain < 1)
            {
                var step = (targetGain - _limiterGain) / part.Length;
                foreach (ref var sample in part)
                {
                    _limiterGain += step;
                    sample = Math.Clamp(sample * _limiterGain, -MaxSample, MaxSample);
                }
                _limiterGain = targetGain;
            }
            buffer = buffer[part.Length..];
        }
    }
}
