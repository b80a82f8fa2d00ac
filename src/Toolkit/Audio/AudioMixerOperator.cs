using Shared.Utility;
using Shared.Utility.Resource.Provider;

namespace Shared.Audio;

/// <summary>
/// Plays all sounds of the game. Each group of the mixer has a channel, on which a new sound replaces the previous
/// one. The player's volume settings apply to the mixer (<see cref="ChangeMixerVolume"/>), fades to the channels.
/// </summary>
public sealed class AudioMixerOperator : Singleton<AudioMixerOperator>, IAudioMixerOperator
{
    sealed class AudioOperateContext(Channel source)
    {
        public Channel Source => source;
        public string LastPlayPath { get; set; } = "";
    }

    readonly Dictionary<string, AudioOperateContext> _audioContextCache = [];
    readonly List<ChannelPoolOperator> _channelPoolOperators = [];
    readonly VolumeFade _fade = new(), _crossFade = new();
    Mixer? _mixer;
    IResourceProvider? _provider;
    IAudioMixerOperatorView? _view;
    string _fadeGroup = "", _crossFadeOutGroup = "", _crossFadeInGroup = "";

    public void Setup(string mixerPath, IAudioMixerOperatorView view, List<AudioChannelPoolConfig>? channelPoolConfigs)
    {
        // Setup runs again after a return to the title screen. Stop everything first: the channels that are playing would no longer be accessible.
        Clear();
        _view = view;
        _provider = Locator.Instance.Resolve<IResourceProvider>();
        _mixer = _provider?.Load<Mixer>(mixerPath);
        _channelPoolOperators.AddRange((channelPoolConfigs ?? []).Select(config => new ChannelPoolOperator(config)));
        foreach (var group in _mixer?.Groups ?? []) _audioContextCache[group.Name] = new AudioOperateContext(new Channel(group));
    }

    public override void Destroy()
    {
        Clear();
        base.Destroy();
    }

    void Clear()
    {
        StopAllGroup();
        CancelFade();
        CancelCrossFade();
        _audioContextCache.Clear();
        _channelPoolOperators.Clear();
    }

    public void LoadAudio(string path) => Prepare(_provider?.Load<Sound>(path));
    public void LoadAudioOnScene(string path, string sceneName) => Prepare(_provider?.LoadOnScene<Sound>(path, sceneName));

    public string Play(string requestGroup, string path, bool isLoop, bool bindOnScene)
    {
        var group = Resolve(requestGroup);
        if (Find(group) is not { } context || Load(path, bindOnScene) is not { } clip) return "";
        var source = context.Source;
        if (source.IsPlaying && source.Clip?.Name == clip.Name) return "";
        source.Clip = clip;
        source.Loop = isLoop;
        source.Play();
        context.LastPlayPath = path;
        return group;
    }

    /// <summary>Plays a sound effect without waiting for its end. It continues even if the scene ends.</summary>
    public static void PlaySe(string path) => Instance.PlayOneShot(SoundCatalogue.Group.Se.Root, path, false);

    public Observable<Unit> PlayOneShot(string requestGroup, string path, bool bindOnScene)
    {
        var group = Resolve(requestGroup);
        if (!_audioContextCache.TryGetValue(group, out var context))
        {
            ReportInvalidGroup(requestGroup);
            return Fail($"invalid request, group is unregistered group -> {group}");
        }
        if (Load(path, bindOnScene) is not { } clip) return Fail($"invalid request, fail load resource path -> {path}");
        context.Source.Loop = false;
        context.Source.PlayOnce(clip);
        context.LastPlayPath = path;
        // Read the length only when there is a subscriber, as it can mean waiting until the sound has been rendered.
        return Observable.Defer(() => Observable.Timer(TimeSpan.FromSeconds(clip.Length)));
    }

    public void Stop(string group) => Find(group)?.Source.Stop();

    public void StopAllGroup()
    {
        foreach (var context in _audioContextCache.Values) context.Source.Stop();
    }

    public void ChangeVolume(string group, float changed)
    {
        if (Find(group) is { } context) context.Source.Volume = changed;
    }

    public float FetchVolume(string group) => Find(group)?.Source.Volume ?? 0;

    public void ChangeMixerVolume(string group, float changed) => _mixer?.SetVolume(group, ConvertVolume2dB(changed));
    public void ChangeMixerExposedParameter(string name, float value) => _mixer?.SetVolume(name, value);
    public float GetMixerVolume(string group) => MathF.Pow(10, (_mixer?.GetVolume(group) ?? MixerGroup.Silence) / 20);

    public bool IsPlaying(string group) => Find(group)?.Source.IsPlaying == true;

    public string FetchPlayingAudioClipName(string group)
    {
        var source = Find(group)?.Source;
        var isPlaying = source?.IsPlaying == true;
        Log.Info($"source isPlaying : {isPlaying}");
        return isPlaying ? source!.Clip!.Name : "";
    }

    public bool IsPlayingClipOnGroup(string group, string clipPath)
    {
        var playing = FetchPlayingAudioClipName(group);
        return playing != "" && playing == clipPath[(clipPath.LastIndexOf('/') + 1)..];
    }

    public string FetchLastPlayAudioClipPath(string group) => Find(group)?.LastPlayPath ?? "";

    public bool IsFading => _fade.Running is not null;

    public Observable<Unit> Fade(string group, float time, float begin, float end)
    {
        if (Find(group) is null) return Fail($"invalid request, group is unregistered group -> {group}");
        if (_fade.Running is { } running)
        {
            _view?.ShowViewOverlappedFade(group);
            return group == _fadeGroup ? running : Fail($"invalid request, already fading group > {group}");
        }
        _fadeGroup = group;
        return _fade.Start(time, part => ChangeVolume(group, Interpolate(begin, end, part)));
    }

    /// <summary>Stops the fade and leaves the volume as it is. The stream of the fade never fires.</summary>
    public void CancelFade() => _fade.Cancel();

    public Observable<Unit> CrossFade(string outGroup, string inGroup, float time, float outBegin, float outEnd, float inBegin, float inEnd)
    {
        if (!_audioContextCache.ContainsKey(outGroup) || !_audioContextCache.ContainsKey(inGroup))
        {
            _view?.ShowViewInvalidGroups([outGroup, inGroup]);
            return Fail($"invalid request, group is unregistered groups -> {outGroup} or {inGroup}");
        }
        if (_crossFade.Running is { } running)
        {
            _view?.ShowViewOverlappedCrossFade(outGroup, inGroup);
            return (outGroup, inGroup) == (_crossFadeOutGroup, _crossFadeInGroup)
                ? running
                : Fail($"invalid request, already fading group groups -> {outGroup} or {inGroup}");
        }
        _crossFadeOutGroup = outGroup;
        _crossFadeInGroup = inGroup;
        return _crossFade.Start(time, part =>
        {
            ChangeVolume(outGroup, Interpolate(outBegin, outEnd, part));
            ChangeVolume(inGroup, Interpolate(inBegin, inEnd, part));
        });
    }

    public void CancelCrossFade() => _crossFade.Cancel();

    static float ConvertVolume2dB(float volume) => Math.Clamp(20 * MathF.Log10(Math.Clamp(volume, 0, 1)), MixerGroup.Silence, 0);

    // Returns exactly the end value at the end, whatever rounding does on the way.
    static float Interpolate(float begin, float end, float part) => part >= 1 ? end : begin + (end - begin) * part;

    static Observable<Unit> Fail(string message) => Observable.Throw<Unit>(new InvalidOperationException(message));

    string Resolve(string requestGroup)
    {
        if (_channelPoolOperators.Find(pool => pool.SameAlias(requestGroup)) is not { } pool) return requestGroup;
        var group = pool.GetOperatableChannelName();
        // Skip groups that play a loop. Another sound would end it, and would itself be cut as soon as the loop's owner stops the group.
        for (var others = pool.Config.PoolChannelNames.Count - 1; others > 0 && IsLooping(group); others--) group = pool.GetOperatableChannelName();
        return group;
    }

    bool IsLooping(string group) => _audioContextCache.GetValueOrDefault(group)?.Source is { Loop: true, IsPlaying: true };

    AudioOperateContext? Find(string group)
    {
        if (_audioContextCache.TryGetValue(group, out var context)) return context;
        ReportInvalidGroup(group);
        return null;
    }

    void ReportInvalidGroup(string group)
    {
        if (_view is null) new DebugLogAudioMixerOperatorView().ShowViewInvalidAccess(_view);
        else _view.ShowViewInvalidGroup(group);
    }

    Sound? Load(string path, bool bindOnScene) => bindOnScene
        ? _provider?.LoadOnScene<Sound>(path, Engine.Scenes.Active.Name)
        : _provider?.Load<Sound>(path);

    // Sounds are rendered only if there is a device that can play them.
    static void Prepare(Sound? clip)
    {
        if (Speaker.HasDevice) clip?.Prepare();
    }
}
