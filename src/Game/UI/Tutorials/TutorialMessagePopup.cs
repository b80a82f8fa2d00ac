namespace Ostra.UI;

public sealed record TutorialMessage(string Text, bool IsBelow = true, TutorialCharaImageType Face = TutorialCharaImageType.Default);

/// <summary>The voice on the radio explains something, bubble by bubble. A tap anywhere goes on.</summary>
public sealed class TutorialMessagePopup : BasePopup
{
    /// <summary>From the lower edge of the screen to the middle of the bubble.</summary>
    const float Below = 150, Middle = 568;

    CommonButton _nextButton = null!, _skipAllButton = null!;
    Pointer _below = null!;
    Node _messageTransform = null!, _messageTriangle = null!;
    Text _message = null!;
    Image _charaImage = null!, _blockPanelImage = null!;
    readonly ReactiveProperty<int> _shown = new();
    readonly Subject<Unit> _onSkipped = new(), _onShownLast = new();
    IReadOnlyList<TutorialMessage> _messages = [];
    bool _isHidden, _isMoveAwaited;

    public override IButtonInput YesButtonInput => ButtonInputs.Empty;
    public override IButtonInput CloseButtonInput => ButtonInputs.Empty;

    /// <summary>How many messages have been on the screen.</summary>
    public ReadOnlyReactiveProperty<int> CurrentShownMessageIndex => _shown;
    public Observable<Unit> OnSkipped => _onSkipped;

    /// <summary>Emits when the last message is shown, or when the player skips the rest.</summary>
    public Observable<Unit> OnShownLast => _onShownLast;

    public bool DarkensScreen => _blockPanelImage.Color.Alpha > 0;

    public void SetBlockPanelAlpha(float alpha) => _blockPanelImage.Color = _blockPanelImage.Color.WithAlpha(alpha);

    public void Setup(IReadOnlyList<TutorialMessage> messages)
    {
        _messages = messages;
        _nextButton.SetSeEnabled(false);
        _nextButton.OnClick.WithoutDoubleClicks().Subscribe(_ => Next()).AddTo(this);
        _skipAllButton.OnClickOnce.Subscribe(_ => SkipAll()).AddTo(this);
        Next();
        _transition.Play("Show");
    }

    /// <summary>
    /// Lets the player touch things while the text is shown. Presses and drags go
    /// to the node that <paramref name="find"/> returns for their first position.
    /// </summary>
    public void ForwardInput(Func<Vector2, Node?> find)
    {
        Node? touched = null;
        _below.Down.Subscribe(e =>
        {
            touched = find(e.Position);
            PassOn(e);
        }).AddTo(this);
        _below.Drag.Merge(_below.Up).Subscribe(PassOn).AddTo(this);
        // A tap that slips a little is still a tap.
        _below.EndDrag.Where(_ => touched is null).Subscribe(_ => Next()).AddTo(this);
        _nextButton.OnClick.Subscribe(_ =>
        {
            if (!touched.IsAlive() || touched!.Above<Button>() is not { } button) return;
            SkipAll();
            button.Click();
        }).AddTo(this);

        void PassOn(PointerEvent e)
        {
            if (touched.IsAlive()) e.SendTo(touched);
        }
    }

    /// <summary>Keeps the last message until the player has done what it says.</summary>
    public void KeepUntilMoved() => _isMoveAwaited = true;

    public bool WaitsForMove => _isMoveAwaited && _shown.Value >= _messages.Count;

    public void SkipAll()
    {
        if (_isHidden) return;
        _onSkipped.OnNext(Unit.Default);
        ReportLastShown();
        HideOnce();
    }

    /// <summary>Hides the button to skip, so that only the tap that the arrow asks for leads on.</summary>
    public void HideSkipButton() => _skipAllButton.Node.Active = false;

    void Next()
    {
        if (_shown.Value >= _messages.Count)
        {
            if (!_isMoveAwaited) HideOnce();
            return;
        }
        var message = _messages[_shown.Value];
        _message.Value = message.Text;
        if (ResourceLoader.LoadTutorialCharacterImage(message.Face) is { } face) _charaImage.Sprite = face;
        var box = _messageTransform.Box!;
        box.Anchored = box.Anchored with { Y = message.IsBelow ? Below : Middle };
        _shown.Value++;
        _messageTriangle.Active = _shown.Value < _messages.Count;
        if (_shown.Value == _messages.Count) ReportLastShown();
    }

    void ReportLastShown()
    {
        _onShownLast.OnNext(Unit.Default);
        _onShownLast.OnCompleted();
    }

    void HideOnce()
    {
        if (_isHidden) return;
        _isHidden = true;
        Hide();
    }
}
