using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine.Sdl;

/// <summary>Plays what <see cref="Speaker"/> mixes. SDL asks for samples on a thread of its own, and switches to another device if one is removed.</summary>
sealed unsafe class SdlSound : IDisposable
{
    /// <summary>
    /// The bytes that are queued before a garbage collection: 60 ms. Most collections take 1 to 20 ms, on a slow computer two or three
    /// times as long. What is left in the queue afterwards delays new sounds.
    /// </summary>
    const int BytesQueuedAhead = Speaker.Rate * 60 / 1000 * 2 * sizeof(float);

    /// <summary>The seconds after which SDL has surely switched to another device, if there is one.</summary>
    const float DeviceSwitchSeconds = 1;

    static readonly float[] Buffer = new float[2 * 1024];
    static volatile bool _isEnding;
    static float _gain;

    SDL_AudioStream* _stream;
    string? _driver;
    bool _isStarted;

    public SdlSound()
    {
        Resume();
        GarbageCollector.Collect = Collect;
    }

    /// <summary>
    /// Opens a device that has been connected, if there was none before. If one has been removed, checks soon whether SDL has switched to another.
    /// </summary>
    public void HandleEvent(in SDL_AudioDeviceEvent e)
    {
        if (e.recording || App.IsPaused) return;
        if (e.type == SDL_EventType.SDL_EVENT_AUDIO_DEVICE_REMOVED) Later.Call(DeviceSwitchSeconds, RestartIfLost);
        else if (_stream is null) Open();
    }

    /// <summary>
    /// Starts SDL's audio again if the device is gone and SDL hasn't switched to another one.
    /// After a restart of the system's sound server, SDL doesn't connect to it again by itself.
    /// </summary>
    void RestartIfLost()
    {
        if (!_isStarted || HasDevice()) return;
        Close();
        Resume();
    }

    /// <summary>Whether the default device exists. SDL keeps a removed one as the default until there is another.</summary>
    static bool HasDevice()
    {
        var name = SDL_GetAudioDeviceName(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK);
        using var devices = SDL_GetAudioPlaybackDevices();
        for (var i = 0; i < devices?.Count; i++)
            if (SDL_GetAudioDeviceName(devices[i]) == name) return true;
        return false;
    }

    void Open()
    {
        if (_isStarted)
        {
            var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = Speaker.Rate };
            _stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &OnSamplesWanted, 0);
        }
        if (_stream is null)
        {
            Log.Once(LogKind.Warning, $"no sound: {SDL_GetError()}");
            return;
        }
        Speaker.HasDevice = true;
        _isEnding = false;
        SDL_ResumeAudioStreamDevice(_stream);
    }

    /// <summary>
    /// Fades the sound out, so that it doesn't end with a click, and closes the device.
    /// If that were only paused, it would play silence, which keeps some computers from going to sleep.
    /// </summary>
    public void Pause()
    {
        _isEnding = true;
        for (var i = 0; i < 20 && _stream is not null && _gain > 0; i++) SDL_Delay(5);
        Close();
    }

    void Close()
    {
        Speaker.HasDevice = false;
        SDL_DestroyAudioStream(_stream);
        _stream = null;
        _gain = 0;
        if (_isStarted) SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        _isStarted = false;
    }

    public void Resume()
    {
        if (_isStarted) return;
        // Stay with the same driver. While the sound server is away, another one could take the device, and the server couldn't use it any more.
        if (_driver is not null) SDL_SetHint(SDL_HINT_AUDIO_DRIVER, _driver);
        _isStarted = SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        if (_isStarted) _driver = SDL_GetCurrentAudioDriver();
        else if (_driver is not null) Later.Call(DeviceSwitchSeconds, Resume);
        Open();
    }

    /// <summary>
    /// Runs a garbage collection while SDL plays samples from its queue. The callback is removed meanwhile: SDL calls it even if enough
    /// samples are queued, and would have to wait for the end of the collection, as no managed code runs before.
    /// </summary>
    void Collect(int generation)
    {
        if (_stream is not null)
        {
            SDL_SetAudioStreamGetCallback(_stream, null, 0);
            Queue(_stream, BytesQueuedAhead - SDL_GetAudioStreamQueued(_stream));
        }
        GC.Collect(generation);
        if (_stream is not null) SDL_SetAudioStreamGetCallback(_stream, &OnSamplesWanted, 0);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void OnSamplesWanted(nint data, SDL_AudioStream* stream, int wanted, int total) => Queue(stream, wanted);

    static void Queue(SDL_AudioStream* stream, int bytes)
    {
        var targetGain = _isEnding ? 0 : 1;
        for (var left = bytes / sizeof(float); left > 0;)
        {
            if (_gain == 0 && targetGain == 0) return; // without samples, the device is silent
            var part = Buffer.AsSpan(0, Math.Min(left + left % 2, Buffer.Length));
            try
            {
                Speaker.Read(part);
                Fade(part, targetGain);
            }
            catch (Exception error)
            {
                // No exception may leave a method that native code has called.
                part.Clear();
                Log.Once(LogKind.Error, $"error in mixing sound: {error}");
            }
            fixed (float* samples = part) SDL_PutAudioStreamData(stream, (nint)samples, part.Length * sizeof(float));
            left -= part.Length;
        }
    }

    static void Fade(Span<float> samples, float targetGain)
    {
        if (_gain == targetGain) return;
        var step = (targetGain - _gain) / samples.Length;
        foreach (ref var sample in samples) sample *= _gain += step;
        _gain = targetGain;
    }

    public void Dispose() => Pause();
}
