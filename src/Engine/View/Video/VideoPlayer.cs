namespace Engine;

/// <summary>
/// Plays a <see cref="VideoClip"/> into a texture, for a <see cref="RawImage"/> to show. Events are raised in the frame
/// loop, never within a call, and without a clip not at all. The last frame stays visible until another clip is set.
/// </summary>
public sealed class VideoPlayer : Component
{
    // Far from everything else, in case a camera sees all layers.
    const float StageDistance = 10_000;

    readonly Subject<Unit> _prepared = new(), _started = new(), _roundEnded = new();
    VideoClip? _clip;
    Node? _stage;
    ClipPlayer? _player;
    ClipState? _state;
    Sound? _sound;
    bool _mustReportPrepared, _mustReportStarted;

    /// <summary>The clip to play. Setting another one ends the current one.</summary>
    public VideoClip? Clip
    {
        get => _clip;
        set
        {
            if (_clip == value) return;
            _clip = value;
            Clear();
        }
    }

    public bool Loop { get; set; }

    /// <summary>The channel on which its sound is played. If null, one is created.</summary>
    public Channel? Channel { get; set; }

    public Observable<Unit> Prepared => _prepared;
    public Observable<Unit> Started => _started;

    /// <summary>Raised at the end of the clip; in a loop, at the end of each round.</summary>
    public Observable<Unit> RoundEnded => _roundEnded;

    public bool IsPlaying { get; private set; }
    public float Length => _state?.Length ?? 0;

    public float Time
    {
        get => _state?.Time ?? 0;
        set => _state?.Time = value;
    }

    /// <summary>The texture with the current frame; null until the clip is prepared.</summary>
    public RenderTarget? Texture { get; private set; }

    /// <summary>Prepares the first frame.</summary>
    public void Prepare()
    {
        if (_clip is null || _stage is not null) return;
        SetStage(_clip.Template);
        _mustReportPrepared = true;
    }

    /// <summary>Continues where it was paused, or starts from the beginning.</summary>
    public void Play()
    {
        if (_clip is null) return;
        Prepare();
        if (IsPlaying) return;
        IsPlaying = true;
        _mustReportStarted = true;
        if (_player is null || _state is null) return;
        if (_state.Progress >= 1) _player.Play(_state.Name);
        _player.Speed = 1;
        var continues = _state.Time > 0 && _state.Progress < 1;
        if (!continues && _sound is not null) (Channel ??= new()).PlayOnce(_sound);
    }

    public void Pause()
    {
        IsPlaying = false;
        _player?.Speed = 0;
    }

    /// <summary>Stops, and returns to the first frame.</summary>
    public void Stop()
    {
        Pause();
        if (_sound is not null) Channel?.Stop();
        _state?.Time = 0;
    }

    protected internal override void OnUpdate()
    {
        if (_mustReportPrepared)
        {
            _mustReportPrepared = false;
            // Otherwise, large pictures would be missing in the first frames.
            if (_player is not null) Display.Prepare(_player.Node);
            _prepared.OnNext(Unit.Default);
        }
        if (_mustReportStarted)
        {
            _mustReportStarted = false;
            _started.OnNext(Unit.Default);
        }
        if (!IsPlaying || _state is { Progress: < 1 }) return;
        if (Loop && _state is { Length: > 0 })
        {
            _player!.Play(_state.Name);
            if (_sound is not null) Channel?.PlayOnce(_sound);
        }
        else Pause();
        _roundEnded.OnNext(Unit.Default);
    }

    protected internal override void OnHide() => Pause();
    protected internal override void OnDestroy() => Clear();

    void SetStage(Template template)
    {
        _stage = Node.Create("film");
        _stage.Layer = Layers.FilmLayer;
        _stage.Place.LocalPosition = new(StageDistance, StageDistance, 0);
        var camera = Node.Create("camera", _stage).Add<Camera>();
        camera.Layers = new(1u << Layers.FilmLayer);
        var canvas = Node.Create("canvas", _stage).Add<Canvas>();
        var root = template.Create(canvas.Node);
        var film = root.Get<Film>();
        var size = film?.Frame ?? Camera.Screen;
        Texture = new RenderTarget(size);
        camera.Target = Texture;
        canvas.Reference = size;
        canvas.Camera = camera;
        _sound = film?.Sound;
        _player = root.Get<ClipPlayer>();
        _state = _player?.States.FirstOrDefault();
        if (_player is null || _state is null) return;
        _player.IgnoresGlobalSpeed = true;
        _player.Play(_state.Name);
        _player.Speed = 0;
    }

    void Clear()
    {
        IsPlaying = false;
        if (_sound is not null) Channel?.Stop();
        _stage?.Destroy();
        Texture?.Dispose();
        _stage = null;
        _player = null;
        _state = null;
        _sound = null;
        Texture = null;
        _mustReportPrepared = _mustReportStarted = false;
    }
}
