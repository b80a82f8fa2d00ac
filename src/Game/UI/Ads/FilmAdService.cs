namespace Ostra.UI.Ads;

/// <summary>
/// Shows short films from the game's own town where phones show ads. Their order is random, but none is repeated
/// before all have been seen. The list of seen films is only saved if the player allows it.
/// </summary>
public sealed class FilmAdService : IRewardedAdService
{
    const string ViewPath = "Prefab/Common/RewardFilm", Layer = "Cinema", SeenKey = "seen_films";

    readonly Subject<Unit> _loaded = new(), _loadFailed = new(), _displayFailed = new(), _rewarded = new(), _hidden = new();
    readonly Queue<string> _programme = new();
    // Not Dice.Shared: battles draw from it, so a film would change their random numbers, and a replay without the film would differ.
    readonly Dice _dice = new();
    VideoClip? _next;
    string _nextPath = "";
    Node? _cinema;
    bool _hasConsent, _isForSale = true, _isLimited;

    public Observable<Unit> Loaded => _loaded;
    public Observable<Unit> LoadFailed => _loadFailed;
    public Observable<Unit> DisplayFailed => _displayFailed;
    public Observable<Unit> Rewarded => _rewarded;
    public Observable<Unit> Hidden => _hidden;

    public Task StartAsync(CancellationToken cancellation) => Task.CompletedTask;

    public void GiveConsent() => _hasConsent = true;

    public void SetDoNotSell(bool isSet)
    {
        _isForSale = !isSet;
        ForgetUnlessAllowed();
    }

    public void SetDataProcessing(IReadOnlyList<string> options, int country, int state)
    {
        _isLimited = options.Count > 0;
        ForgetUnlessAllowed();
    }

    /// <param name="adUnitId">The folder of the films.</param>
    public void Load(string adUnitId)
    {
        if (_programme.Count == 0)
        {
            var seen = Seen();
            string[] films = [.. FilmsIn(adUnitId).OrderBy(path => seen.Contains(path)).ThenBy(_ => _dice.Range(0, int.MaxValue))];
            // Don't begin the next round with the film that has just ended.
            if (films.Length > 1 && films[0] == _nextPath) (films[0], films[1]) = (films[1], films[0]);
            foreach (var path in films) _programme.Enqueue(path);
        }
        _next = _programme.TryDequeue(out _nextPath!) ? Assets.Load<VideoClip>(_nextPath) : null;
        (_next is null ? _loadFailed : _loaded).OnNext(Unit.Default);
    }

    static string[] FilmsIn(string folder) => [.. Template.AllPaths.Where(path => path.StartsWith(folder + '/', StringComparison.Ordinal))];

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
        camera.Depth = AppConstants.FilmCameraDepth;
        camera.Layers = LayerMask.Of(Layer);
        var canvas = Node.Create("canvas", _cinema).Add<Canvas>();
        canvas.Camera = camera;
        var view = template.Create<RewardFilmView>(canvas.Node);
        _cinema.SetLayer(Layer);
        var path = _nextPath;
        view.Ended.Subscribe(_ =>
        {
            Remember(path, FilmsIn(adUnitId).Length);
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

    static string[] Seen() => Settings.GetText(SeenKey, "").Split(' ', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>Saves that a film was seen. Once all have been, the list starts over.</summary>
    void Remember(string film, int all)
    {
        if (!_hasConsent || !_isForSale || _isLimited) return;
        string[] seen = [.. Seen().Append(film).Distinct()];
        Settings.Set(SeenKey, seen.Length < all ? string.Join(' ', seen) : "");
    }

    void ForgetUnlessAllowed()
    {
        if (!_isForSale || _isLimited) Settings.Delete(SeenKey);
    }
}
