using Ostra.Stores;

namespace Ostra.OutGame.Tutorial;

/// <summary>Explains something on a few pages. It can be closed on the last one.</summary>
public sealed class TutorialSlidePopup : BasePopup
{
    const int HintDelay = 10;

    Image _image = null!;
    Text _titleText = null!, _descriptionText = null!;
    CommonButton _nextButton = null!;
    CommonTextButton _closeButton = null!;
    LightningTouch _touch = null!;
    IndicatorView _indicatorView = null!;
    Node _slideObject = null!, _closeFinger = null!;
    readonly OneShotTimer _hintTimer = new();
    IReadOnlyList<HelpPage> _pages = [];
    bool _showsHint;
    int _page;

    public override IButtonInput? YesButtonInput => null;
    public override IButtonInput CloseButtonInput => _closeButton;

    /// <param name="showsHint">After a while a finger shows where it goes on.</param>
    public void Setup(IReadOnlyList<HelpPage> pages, string closeLabel, bool showsHint)
    {
        (_pages, _showsHint) = ([.. pages.OrderBy(page => page.Order)], showsHint);
        _slideObject.Active = pages.Any(page => page.Content == TutorialContentType.Image);
        _indicatorView.Init(pages.Count);
        _indicatorView.Node.Active = pages.Count > 1;
        _closeButton.Setup(closeLabel, "", 1000);
        _closeButton.OnClickOnce.Subscribe(_ => Hide()).AddTo(this);
        _nextButton.OnClick.Subscribe(_ => Turn(1)).AddTo(this);
        _touch.EnableDrag();
        _touch.EnableFlick();
        _touch.OnFlick.Merge(_touch.OnDrag).ThrottleFirst(TimeSpan.FromSeconds(.3)).Subscribe(way => Turn(way switch
        {
            TouchDirection.Left => 1,
            TouchDirection.Right => -1,
            _ => 0,
        })).AddTo(this);
        Turn(0);
        Show();
    }

    protected override void OnDestroy() => _hintTimer.Stop();

    void Turn(int step)
    {
        if (_page + step < 0 || _page + step >= _pages.Count) return;
        var page = _pages[_page += step];
        (_titleText.Value, _descriptionText.Value) = (page.Title, page.Message);
        _image.Sprite = page.Content == TutorialContentType.Image ? ResourceLoader.LoadTutorialImage(page.Path) : null;
        _image.Enabled = _image.Sprite is not null;
        _nextButton.Node.Active = _page < _pages.Count - 1;
        _closeButton.Node.Active = !_nextButton.Node.Active;
        _indicatorView.ChangeCell(_page);
        _closeFinger.Active = false;
        if (_showsHint) _hintTimer.Start(HintDelay, () => _closeFinger.Active = true);
    }
}
