/*
 * Shows a list of messages one at a time and tells listeners when the last one is reached. Setup
 * shows the first; each tap on the next button calls Next, which fills in a message or, after the
 * last, closes the popup. Skipping closes it at once but reports the last message all the same, so
 * whoever waits for that goes on either way.
 */
namespace Ostra.OutGame.Tutorial;

/// <summary>Somebody explains, one message after the other.</summary>
public sealed class TutorialMessagePopup : BasePopup
{
    CommonButton _nextButton = null!, _skipAllButton = null!;
    Box _messageTransform = null!;
    Text _message = null!;
    Node _messageTriangle = null!;
    Image _charaImage = null!, _blockPanelImage = null!;
    readonly ReplaySubject<Unit> _onShownLast = new(1);
    /// <summary>
    /// Counts the messages shown so far: 0 before Setup, 1 while the first is visible. It is
    /// therefore also the index of the message that comes next.
    /// </summary>
    readonly ReactiveProperty<int> _currentShownMessageIndex = new();
    IReadOnlyList<ITutorialMessageEntity> _messages = [];

    public IButtonInput NextButtonInput => _nextButton;
    public IButtonInput SkipAllButtonInput => _skipAllButton;
    public override IButtonInput YesButtonInput => ButtonInputs.Empty;
    public override IButtonInput CloseButtonInput => ButtonInputs.Empty;

    /// <summary>Heard also by whoever listens late: a single message is the last one at once.</summary>
    public Observable<Unit> OnShownLast => _onShownLast;
    public ReadOnlyReactiveProperty<int> CurrentShownMessageIndex => _currentShownMessageIndex;

    public void Setup(IReadOnlyList<ITutorialMessageEntity> messages)
    {
        _messages = messages;
        _nextButton.OnClickDefendChattering.Subscribe(_ => Next()).AddTo(this);
        _skipAllButton.OnClickOnce.Subscribe(_ =>
        {
            TellLast();
            Hide();
        }).AddTo(this);
        Next();
        _transition.Play("Show");
    }

    public void SetBlockPanelAlpha(float alpha) => _blockPanelImage.Color = _blockPanelImage.Color.WithAlpha(alpha);

    void Next()
    {
        var index = _currentShownMessageIndex.Value;
        // With three messages the third sets the count to 3 and reports the last one; the next tap
        // arrives here and closes. The second report has no effect, because the subject has
        // already completed.
        if (index >= _messages.Count)
        {
            TellLast();
            Hide();
            return;
        }
        var message = _messages[index];
        _charaImage.Sprite = ResourceLoader.LoadTutorialCharacterImage((TutorialCharaImageType)message.TutorialMessageCharaImageType);
        PlaceBox((TutorialMessagePosition)message.TutorialMessagePosition);
        _message.Value = message.Message;
        // Listeners hear the new count when text, picture and position are already in place, but
        // before the last message is reported.
        _currentShownMessageIndex.Value = ++index;
        // The triangle shows that more follows, so it is off on the last message.
        _messageTriangle.Active = index < _messages.Count;
        if (index == _messages.Count) TellLast();
    }

    void PlaceBox(TutorialMessagePosition position)
    {
        var isLow = position == TutorialMessagePosition.Bottom;
        // Bottom ties the box to the lower edge and lifts it by half its height, 150 for a box of
        // 300; any other position puts it in the middle. Both anchors must be equal, or the box
        // would stretch with its parent.
        _messageTransform.AnchorMin = _messageTransform.AnchorMax = new(.5f, isLow ? 0 : .5f);
        _messageTransform.Anchored = new(0, isLow ? _messageTransform.Height / 2 : 0);
    }

    void TellLast()
    {
        if (_onShownLast.IsDisposed) return;
        _onShownLast.OnNext(Unit.Default);
        _onShownLast.OnCompleted();
    }
}
