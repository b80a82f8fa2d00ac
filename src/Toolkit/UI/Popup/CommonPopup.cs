namespace Shared.UI;

/// <summary>The game's general message and question: a title, a text that scrolls when it is long, up to two buttons.</summary>
public class CommonPopup : BasePopup
{
    protected CommonTextButton _yesButton = null!, _closeButton = null!;
    protected Text _titleView = null!, _contentView = null!;
    protected ScrollArea _contentScrollView = null!;
    protected Node? _head, _scrollbar, _attentionObject, _string;
    protected Text? _attentionText;
    protected Image? _dim;

    public override IButtonInput YesButtonInput => _yesButton;
    public override IButtonInput CloseButtonInput => _closeButton;
    public CommonTextButton YesButton => _yesButton;

    protected override void OnCreate()
    {
        TakesEnter = true;
        _ = new ContentHeightLimiter(_contentScrollView, _scrollbar, maxHeight: 600);
    }

    /// <summary>A button without a label is not shown; without a sound it takes the usual one.</summary>
    public void Setup(string title, string content, string yes = "", string close = "", bool useDefaultButtonSE = true,
        string yesSe = "", string closeSe = "", string attention = "")
    {
        _titleView.Value = title;
        _head?.Active = !string.IsNullOrEmpty(title);
        _contentView.Value = content;
        _attentionText?.Value = attention;
        _attentionObject?.Active = !string.IsNullOrEmpty(attention);
        _yesButton.Setup(yes, yesSe);
        _closeButton.Setup(close, closeSe);
        _yesButton.Node.Active = !string.IsNullOrEmpty(yes);
        _closeButton.Node.Active = !string.IsNullOrEmpty(close);
        Setup(useDefaultButtonSE);
    }

    /// <summary>Moves the popup down for a question about something behind it, which then isn't covered or darkened.</summary>
    public void MoveDown(float by)
    {
        Place.LocalPosition += new Vector3(0, -by, 0);
        _string?.Active = false;
        if (_dim is null) return;
        _dim.Place.LocalPosition += new Vector3(0, by, 0);
        _dim.Color = _dim.Color.WithAlpha(0);
    }

    public void UpdateContentTextAlign(Align align) => _contentView.Align = align;
}

/// <summary>Makes a scroll area as high as its content up to a limit; beyond it scrolls.</summary>
public sealed class ContentHeightLimiter
{
    readonly float _maxHeight;
    readonly ScrollArea _area;
    readonly Node? _scrollbar;

    public ContentHeightLimiter(ScrollArea area, Node? scrollbar, float maxHeight)
    {
        _area = area;
        _scrollbar = scrollbar;
        _maxHeight = maxHeight;
        area.Content.Resized.Subscribe(size => Limit(size.Y)).AddTo(area);
    }

    void Limit(float height)
    {
        var scrolls = height > _maxHeight;
        var shown = scrolls ? _maxHeight : height;
        (_area.Node.Get<LayoutOptions>() ?? _area.Node.Add<LayoutOptions>()).MinHeight = shown;
        _area.Box.FitHeight = false;
        _area.Box.Height = shown;
        _area.Movement = scrolls ? Movement.Elastic : Movement.Clamped;
        _scrollbar?.Active = scrolls;
    }
}
