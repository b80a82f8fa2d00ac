/*
 * Shows introduction pages one at a time and slides from one to the next. Setup chooses the pages,
 * shows the first and starts a timer; the timer, both buttons and swipes all end in Turn. Turn
 * picks the next page and hands both pages to Slide, which starts the timer again when its
 * animation ends. _page, _isSliding and _wait are shared by these steps, so that one slide and one
 * timer at most are under way.
 */
namespace Ostra.OutGame.ResourceDownload;

/// <summary>Pages that introduce the game during the download. They change automatically, by swipe and by button.</summary>
public sealed class ResourceDownloadingView : SimpleViewBase
{
    const float SlideDistance = 40, SlideSeconds = .3f, SecondsPerPage = 4;

    ResourceDownloadCharaImageSetting _defaultDisplayCharactersSetting = null!;
    LightningTouch _touch = null!;
    CommonButton _nextButton = null!, _prevButton = null!;
    List<IndicatorCellView> _indicatorCells = [];
    IReadOnlyList<Image> _pages = [];
    IDisposable? _wait;
    int _page;
    bool _isSliding;

    public override void Setup()
    {
        _pages = FindPages();
        for (var i = 0; i < _pages.Count; i++) _pages[i].Node.Active = i == 0;
        ShowIndicators();
        _prevButton.OnClick.Subscribe(_ => Turn(-1)).AddTo(this);
        _nextButton.OnClick.Subscribe(_ => Turn(1)).AddTo(this);
        _touch.EnableTurning().Subscribe(Turn).AddTo(this);
        WaitForNext();
    }

    /// <summary>Returns the pages of a limited edition if it has its own, otherwise the usual ones.</summary>
    IReadOnlyList<Image> FindPages()
    {
        var usual = _defaultDisplayCharactersSetting.DisplayCharacterList;
        var path = LimitedEditionAPI.GetCurrentEdition()?.ResourceDownloadCharaPath;
        if (path is null or AppConstants.UnsetText) return usual;
        if (ResourceLoader.LoadResourceDownloadTemplate(path)?.Create(Node) is not { } own) return usual;
        own.Index = 0;
        if (own.Get<ResourceDownloadCharaImageSetting>() is not { } setting) return usual;
        // The usual pages are hidden only once the edition's own are certain, so each fallback
        // above leaves them visible.
        _defaultDisplayCharactersSetting.Node.Active = false;
        return setting.DisplayCharacterList;
    }

    void ShowIndicators()
    {
        for (var i = 0; i < _indicatorCells.Count; i++)
        {
            _indicatorCells[i].Node.Active = i < _pages.Count;
            _indicatorCells[i].SetOn(i == _page);
        }
    }

    void WaitForNext()
    {
        // Drops the timer that may still be pending, otherwise two would turn pages side by side.
        _wait?.Dispose();
        _wait = Later.Call(SecondsPerPage, () => Turn(1), Node);
    }

    void Turn(int direction)
    {
        // Input during a slide is dropped, not queued. With one page, the leaving and the coming
        // page would be the same, and with none the remainder below would divide by zero.
        if (_isSliding || _pages.Count < 2) return;
        _wait?.Dispose();
        var leaving = _pages[_page];
        // The count is added because a C# remainder can be negative. With 3 pages, going back from
        // page 0 gives (0 - 1 + 3) % 3 = 2, and going on from page 2 gives 6 % 3 = 0.
        _page = (_page + direction + _pages.Count) % _pages.Count;
        ShowIndicators();
        Slide(leaving, _pages[_page], direction * SlideDistance);
    }

    void Slide(Image leaving, Image coming, float distance)
    {
        _isSliding = true;
        var from = leaving.Box.Anchored;
        var to = coming.Box.Anchored;
        var old = Whole(leaving);
        var fresh = Whole(coming);
        // For the next page distance is 40: the coming page starts 40 to the right of its place,
        // and the leaving one moves 40 to the left. Going back mirrors this.
        coming.Box.Anchored = to + new Vector2(distance, 0);
        fresh.Alpha = 0;
        coming.Node.Active = true;
        var turn = new Sequence();
        turn.Then(leaving.Box.MoveAnchored(from - new Vector2(distance, 0), SlideSeconds));
        turn.With(old.Fade(0, SlideSeconds));
        turn.Then(coming.Box.MoveAnchored(to, SlideSeconds));
        turn.With(fresh.Fade(1, SlideSeconds));
        turn.OnEnd(() =>
        {
            // The page that left must get its alpha and place back, as it is used again when its
            // turn comes round. The wait starts only here, so the slide doesn't shorten the time a
            // page is shown.
            leaving.Node.Active = false;
            old.Alpha = 1;
            leaving.Box.Anchored = from;
            _isSliding = false;
            WaitForNext();
        });
    }

    /// <summary>Returns the group that fades a page's picture together with its text.</summary>
    static CanvasGroup Whole(Image page) => page.Node.Get<CanvasGroup>() ?? page.Node.Add<CanvasGroup>();
}

/// <summary>The pictures that are shown in turn.</summary>
public sealed class ResourceDownloadCharaImageSetting : Component
{
    List<Image> _displayCharacterList = [];

    public IReadOnlyList<Image> DisplayCharacterList => _displayCharacterList;
}
