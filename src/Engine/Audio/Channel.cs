namespace Engine;

/// <summary>Plays one sound at a time; a new one cuts the old one. Main thread only.</summary>
public sealed class Channel(MixerGroup? group = null)
{
    Voice? _voice;
    float _volume = 1;

    public Sound? Clip { get; set; }
    public bool Loop { get; set; }

    public float Volume
    {
        get => _volume;
        set
        {
            _volume = value;
            _voice?.Volume = value;
        }
    }

    /// <summary>Whether a sound has been started and its length hasn't passed yet on the loop's clock, even if nothing can be heard.</summary>
    public bool IsPlaying => _voice is { IsOver: false };

    /// <summary>Plays <see cref="Clip"/> from its beginning.</summary>
    public void Play() => Start(Loop);

    /// <summary>Plays another sound, once.</summary>
    public void PlayOnce(Sound clip)
    {
        Clip = clip;
        Start(loop: false);
    }

    public void Stop()
    {
        if (_voice is not null) Speaker.Stop(_voice);
        _voice = null;
    }

    void Start(bool loop)
    {
        Stop();
        if (Clip is null) return;
        _voice = new Voice(Clip, group, loop) { Volume = _volume };
        Speaker.Start(_voice);
    }
}
