/*
 * Presents a new character in two phases: first an animated text with a voice, then the close-up
 * with an announcement. SetUp resets the nodes, connects the buttons and starts ShowAsync, which
 * moves _state from CloseUpText to CloseUp. The state decides which input counts: the skip button
 * during the text, the tap area during the close-up.
 */
namespace Ostra.OutGame.Gacha;

/// <summary>Presents a courier from the news who can now be recruited.</summary>
public sealed class CloseUpAreaPopup : ChoicePopup
{
    const string ShowAnimationKey = "Show", LoopAnimationKey = "Loop";

    CloseUpTextAreaView _closeUpTextAreaView = null!;
    CloseUpAreaView _closeUpAreaView = null!;
    [States(ShowAnimationKey, LoopAnimationKey)]
    ClipPlayer _announceNewCharaAnimation = null!;
    Node _announceNewChara = null!;
    CommonTextButton _skipButton = null!;
    CommonButton _tapArea = null!;
    CloseUpState _state;

    public IButtonInput SkipButtonInput => _skipButton;

    public void SetUp(GachaResultItemDto item)
    {
        _tapArea.Node.Active = _closeUpAreaView.Node.Active = _announceNewCharaAnimation.Node.Active = false;
        _skipButton.Node.Active = _announceNewChara.Active = true;
        _closeUpTextAreaView.Setup(item.Character);
        _closeUpTextAreaView.Node.Active = true;
        // Skipping only affects the text animation. ShowAsync still waits for it to end and for
        // the voice to finish.
        _skipButton.OnClick.Where(_ => IsTextRunning()).Subscribe(_ =>
        {
            _closeUpTextAreaView.Skip();
            _skipButton.Node.Active = false;
        }).AddTo(this);
        // The tap area becomes active before the voice has finished, so taps are refused until the
        // state is CloseUp.
        _tapArea.WhenTapped(() => OnTap(CloseUpAreaView.GetAnimeKey(item.ItemType)), canAnswer: () => _state == CloseUpState.CloseUp);
        OnClose.Subscribe(_ => _closeUpAreaView.Destroy()).AddTo(this);
        _state = CloseUpState.CloseUpText;
        Show();
        Node.Run(() => ShowAsync(item));
    }

    /// <summary>
    /// A missing animation state counts as not running.
    /// </summary>
    bool IsTextRunning() =>
        _state == CloseUpState.CloseUpText && _closeUpTextAreaView.Animation[ShowAnimationKey] is { Progress: < 1 };

    async Task ShowAsync(GachaResultItemDto item)
    {
        await _closeUpTextAreaView.Animation.PlayAsTask(ShowAnimationKey, Node.Life);
        _skipButton.Node.Active = false;
        _tapArea.Node.Active = true;
        // Prepared while the text is still visible, so the close-up is ready when the voice ends.
        _closeUpAreaView.Setup(item);
        await Wait.Until(() => _closeUpTextAreaView.IsVoiceFinish, Node.Life);
        _state = CloseUpState.CloseUp;
        _closeUpTextAreaView.Node.Active = false;
        _closeUpAreaView.Node.Active = _announceNewCharaAnimation.Node.Active = true;
        _announceNewCharaAnimation.Play(ShowAnimationKey);
        await _closeUpAreaView.Animation.PlayAsTask(CloseUpAreaView.GetAnimeKey(item.ItemType), Node.Life);
        _announceNewCharaAnimation.Play(LoopAnimationKey);
    }

    void OnTap(string state)
    {
        // The first tap during the animation moves it to its end, along with the announcement if
        // that is still appearing. A tap after the end closes the popup.
        if (_closeUpAreaView.Animation[state] is { Progress: < 1 } show)
        {
            show.Time = show.Length;
            if (_announceNewCharaAnimation[ShowAnimationKey] is { Progress: < 1 } banner) banner.Time = banner.Length;
            return;
        }
        _closeUpAreaView.Node.Active = _closeUpTextAreaView.Node.Active = false;
        Hide();
    }
}
