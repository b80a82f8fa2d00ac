using Ostra.Stores;

namespace Ostra.UI;

/// <summary>A few pages that explain something, with a picture or a video each. Swipes turn them, too; the last one has a button to close.</summary>
public sealed class TutorialSlidePopup : BasePopup
{
    const string ImageFolder = "Tutorial/Image/", MovieFolder = "Movie/Tutorial/";
    /// <summary>After so many seconds on a page, a finger shows what to tap.</summary>
    const float HintSeconds = 10;

    Image _image = null!;
    VideoView _video = null!;
    Node _slideObject = null!, _closeFinger = null!;
    Text _titleText = null!, _descriptionText = null!;
    CommonTextButton _nextButton = null!, _closeButton = null!;
    LightningTouch _touch = null!;
    List<Image> _dots = [];
    readonly OneShotTimer _hintTimer = new();
    IReadOnlyList<HelpPage> _pages = [];
    int _page;
    double _turnedAt;
    bool _showsHint, _hasFilm;

    public override IButtonInput YesButtonInput => ButtonInputs.Empty;
    public override IButtonInput CloseButtonInput => _closeButton;

    public void Setup(IReadOnlyList<HelpPage> pages, string closeLabel = "", bool showsHint = false)
    {
        _pages = pages;
        _showsHint = showsHint;
        _video.Setup();
        // Repeat the video, so that players need no button to see it again.
        _video.SetIsNextLoop(true);
        for (var i = 0; i < _dots.Count; i++) _dots[i].Node.Active = pages.Count > 1 && i < pages.Count;
        _closeButton.Setup(closeLabel, "");
        _closeButton.SetSeEnabled(false);
        // The second half of a double click must not skip a page, or close the popup on the last one.
        _nextButton.CanAnswer = _closeButton.CanAnswer = () => Time.RealNow - _turnedAt > Input.DoubleClickSeconds;
        _closeButton.OnClickOnce.Subscribe(_ => Hide()).AddTo(this);
        _nextButton.OnClick.Subscribe(_ => Turn(_page + 1)).AddTo(this);
        _touch.EnableTurning().Subscribe(direction => Turn(_page + direction)).AddTo(this);
        Turn(0);
        Show();
    }

    protected override void OnDestroy() => _hintTimer.Stop();

    void Turn(int page)
    {
        if (page < 0 || page >= _pages.Count) return;
        _page = page;
        _turnedAt = Time.RealNow;
        var shown = _pages[page];
        _titleText.Value = shown.Title;
        _descriptionText.Value = shown.Message;
        ShowPicture(shown.Content, shown.Path);
        _nextButton.Node.Active = page < _pages.Count - 1;
        _closeButton.Node.Active = page == _pages.Count - 1;
        for (var i = 0; i < _dots.Count; i++) _dots[i].Sprite = Assets.Load<Sprite>(i == page ? "ui/dot-on" : "ui/dot-off");
        _closeFinger.Active = false;
        if (_showsHint) _hintTimer.Start(HintSeconds, () => _closeFinger.Active = true);
    }

    void ShowPicture(TutorialContentType content, string path)
    {
        _slideObject.Active = content != TutorialContentType.Text;
        var film = content == TutorialContentType.Movie && Assets.Has(MovieFolder + path)
            ? Assets.Load<VideoClip>(MovieFolder + path) : null;
        if (film is not null) _video.Show(film);
        else if (_hasFilm) _video.Hide();
        _hasFilm = film is not null;
        var hasImage = content != TutorialContentType.Text && film is null && path.Length > 0;
        _image.Sprite = hasImage ? ResourceLoader.LoadSpriteByPath(ImageFolder + path) : null;
    }
}
