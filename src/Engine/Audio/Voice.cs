using System.Diagnostics.CodeAnalysis;

namespace Engine;

/// <summary>One sound that is being played. The loop's clock says when it is over, the sound device's thread plays it.</summary>
sealed class Voice(Sound sound, MixerGroup? group, bool loop)
{
    // The shortest fade that does not click.
    const int FadeFrames = 240;

    Task<short[]>? _samples;
    int _position;
    float _gain = -1;

    public Sound Sound => sound;

    /// <summary>When the voice was started, in seconds of <see cref="Time.RealNow"/>.</summary>
    public double StartTime { get; } = Time.RealNow;

    /// <summary>Shared with the voices that started this sound at nearly the same time: together they are as loud as the loudest alone.</summary>
    public JoinedVoices Joined { get; private set; } = new();

    public volatile float Volume;
    public volatile bool IsStopped;

    public bool IsOver => IsStopped || (!loop && Time.RealNow >= StartTime + sound.Length);

    /// <summary>Requests the samples and keeps them in memory for this voice, as a long sound holds only a weak reference to them.</summary>
    [MemberNotNull(nameof(_samples))]
    public void Prepare() => _samples ??= sound.Prepare();

    /// <summary>Continues from where another voice of the same sound is now. Together they are as loud as one.</summary>
    public void Join(Voice other)
    {
        Joined = other.Joined;
        _position = other._position;
        if (_position > 0) _gain = 0;
    }

    /// <summary>Adds this voice to a buffer. Returns whether there is more to come.</summary>
    public bool Mix(Span<float> buffer)
    {
        var volume = IsStopped ? 0 : Volume * (group?.Gain ?? 1);
        var loudest = Joined.Loudest;
        Joined.Loudest = Math.Max(volume, loudest);
        volume = Math.Max(0, volume - loudest);

        Prepare();
        if (!_samples.IsCompletedSuccessfully) return !IsStopped;
        var samples = _samples.Result;
        if (_gain < 0) _gain = volume; // not faded in, to keep the attack

        var step = (volume - _gain) / Math.Min(FadeFrames, buffer.Length / 2);
        for (var i = 0; i < buffer.Length;)
        {
            if (_position >= samples.Length)
            {
                if (!loop) return false;
                _position = 0;
            }
            var end = i + Math.Min(buffer.Length - i, samples.Length - _position);
            for (; i < end; i += 2, _position += 2)
            {
                if (i < 2 * FadeFrames) _gain += step;
                buffer[i] += samples[_position] * (_gain / 32768);
                buffer[i + 1] += samples[_position + 1] * (_gain / 32768);
            }
        }
        _gain = volume;
        return !IsStopped;
    }
}

sealed class JoinedVoices
{
    /// <summary>When the first of these voices was started.</summary>
    public double StartTime { get; } = Time.RealNow;

    /// <summary>The volume of the loudest voice that shares this object and has been mixed into the current buffer.</summary>
    public float Loudest;
}
