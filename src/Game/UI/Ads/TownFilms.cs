namespace Ostra.UI.Ads;

/// <summary>
/// Where phones show adverts, this game has short films from its own town: one after the other in a mixed order, so that none
/// comes twice before all have been seen.
/// </summary>
public sealed class TownFilms : IRewardedAdService
{
    const string ViewPath = "Prefab/Common/RewardFilm", Layer = "Cinema";

    readonly Subject<Unit> _loaded = new(), _loadFailed = new(), _displayFailed = new(), _rewarded = new(), _hidden = new();
    readonly Queue<string> _programme = new();
    // Not the battle's dice: a replay shows no films.
    readonly Dice _dice = new();
    VideoClip? _next;
    Node? _cinema;

    public Observable<Unit> Loaded => _loaded;
    public Observable<Unit> LoadFailed => _loadFailed;
    public Observable<Unit> DisplayFailed => _displayFailed;
    public Observable<Unit> Rewarded => _rewarded;
    public Observable<Unit> Hidden => _hidden;

    public Task StartAsync(CancellationToken cancellation) => Task.CompletedTask;

    /// <summary>The films come with the game, and nobody hears who watches them.</summary>
    public void AllowDataUse(bool isAllowed) { }

    /// <param name="adUnitId">The folder of the films.</param>
    public void Load(string adUnitId)
    {
        if (_programme.Count == 0)
            foreach (var path in Template.AllPaths.Where(path => path.StartsWith(adUnitId + '/', StringComparison.Ordinal)).OrderBy(_ => _dice.Range(0, int.MaxValue)))
                _programme.Enqueue(path);
        _next = _programme.TryDequeue(out var film) ? Assets.Load<VideoClip>(film) : null;
        (_next is null ? _loadFailed : _loaded).OnNext(Unit.Default);
    }

    public bool IsReady(string adUnitId) => _next is not null;

    public void Show(string adUnitId)
    {
        if (_next is not { } film || ResourceLoader.LoadTemplate(ViewPath) is not { } template)
        {
            _displayFailed.OnNext(Unit.Default);
            return;
        }
        _next = null;
        _cinema = Node.Create("cinema");
        _cinema.KeepAcrossScenes();
        var camera = Node.Create("camera", _cinema).Add<Camera>();
        (camera.Depth, camera.Layers) = (AppConstants.FilmCameraDepth, LayerMask.Of(Layer));
        var canvas = Node.Create("canvas", _cinema).Add<Canvas>();
        canvas.Camera = camera;
        var view = template.Create<RewardFilmView>(canvas.Node);
        _cinema.SetLayer(Layer);
        view.Ended.Subscribe(_ =>
        {
            _rewarded.OnNext(Unit.Default);
            Hide();
        }).AddTo(view);
        view.Closed.Subscribe(_ => Hide()).AddTo(view);
        view.Play(film);
    }

    public void Hide()
    {
        if (!_cinema.IsAlive()) return;
        _cinema!.Destroy();
        _cinema = null;
        _hidden.OnNext(Unit.Default);
    }
}
