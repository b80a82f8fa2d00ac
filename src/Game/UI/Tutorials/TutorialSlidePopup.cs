using Ostra.Stores;

namespace Ostra.UI;

/// <summary>A few pages that explain something with a picture each. Flicks turn them too; the last one closes.</summary>
public sealed class TutorialSlidePopup : BasePopup
{
    Image _image = null!;
    Text _titleText = null!, _descriptionText = null!;
    CommonTextButton _nextButton = null!, _closeButton = null!;
    LightningTouch _touch = null!;
    List<Image> _dots = [];
    IReadOnlyList<HelpPage> _pages = [];
    int _page;

    public override IButtonInput YesButtonInput => ButtonInputs.Empty;
    public override IButtonInput CloseButtonInput => _closeButton;

    public void Setup(IReadOnlyList<HelpPage> pages, string closeLabel = "")
    {
        _pages = pages;
        for (var i = 0; i < _dots.Count; i++) _dots[i].Node.Active = pages.Count > 1 && i < pages.Count;
        _closeButton.Setup(closeLabel, "", 1000);
        _closeButton.SetSeEnabled(false);
        _closeButton.OnClickOnce.Subscribe(_ => Hide()).AddTo(this);
        _nextButton.OnClick.Subscribe(_ => Turn(_page + 1)).AddTo(this);
        _touch.EnableOnDown();
        _touch.EnableFlick();
        _touch.OnFlick.Subscribe(way => Turn(_page + way switch { TouchDirection.Left => 1, TouchDirection.Right => -1, _ => 0 })).AddTo(this);
        Turn(0);
        Show();
    }

    void Turn(int page)
    {
        if (page < 0 || page >= _pages.Count) return;
        _page = page;
        var (_, content, _, title, message, path) = _pages[page];
        (_titleText.Value, _descriptionText.Value) = (title, message);
        _image.Node.Parent!.Active = content != TutorialContentType.Text;
        _image.Sprite = content != TutorialContentType.Text && path.Length > 0 ? ResourceLoader.LoadSpriteByPath("Tutorial/Image/" + path) : null;
        (_nextButton.Node.Active, _closeButton.Node.Active) = (page < _pages.Count - 1, page == _pages.Count - 1);
        for (var i = 0; i < _dots.Count; i++) _dots[i].Sprite = Assets.Load<Sprite>(i == page ? "ui/dot-on" : "ui/dot-off");
    }
}
