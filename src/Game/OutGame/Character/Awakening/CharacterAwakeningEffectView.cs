using Ostra.OutGame.Gacha;
using Shared.Audio;

namespace Ostra.OutGame.Character;

/// <summary>
/// Plays the courier's line, then shows the portrait, which a tap closes. Until then taps only count if CanHurry is set, but there is a skip button.
/// </summary>
public sealed class CharacterAwakeningEffectView : Component
{
    const string TextAnimationKey = "Show";

    enum Step { Speech, Portrait, End }

    readonly Subject<Unit> _onClose = new();
    CloseUpTextAreaView _closeUpTextAreaView = null!;
    CharacterAwakeningCloseUpAreaView _closeUpAreaView = null!;
    CommonButton _tapArea = null!;
    CommonTextButton _allSkipButton = null!;
    AwakeningResultDto _awakened = null!;
    CancellationTokenSource _show = new();
    Step _step;
    bool _isClosing;

    public Observable<Unit> OnClose => _onClose;

    public void Play(AwakeningResultDto awakened)
    {
        _awakened = awakened;
        _tapArea.Setup("", CommonConstants.GetInt("gacha_tap_interval"));
        _tapArea.WhenTapped(() =>
        {
            if (_step == Step.End || awakened.CanHurry) GoOn();
        });
        _allSkipButton.WhenTapped(() =>
        {
            if (awakened.IsNews) GoOn();
            else SkipQuestion.Ask("character-awakening-effect-popup-skip-title",
                "character-awakening-effect-popup-skip-description", Close);
        });
        _show = CancellationTokenSource.CreateLinkedTokenSource(Node.Life);
        Node.Run(() => PlayAsync(_show.Token));
    }

    async Task PlayAsync(CancellationToken token)
    {
        AudioMixerOperator.PlaySe(SoundCatalogue.Se.Gacha.GachaFireOpen);
        AudioMixerOperator.Instance.PlayOneShot(SoundCatalogue.Group.Se.Gacha1, SoundCatalogue.Se.Collect, false);
        AudioMixerOperator.Instance.Stop(SoundCatalogue.Group.Bgm.Bgs1);
        _closeUpTextAreaView.SetupAwakened(_awakened.UniqId, _awakened.Rarity);
        _closeUpTextAreaView.Node.Active = true;
        await _closeUpTextAreaView.Animation.PlayAsTask(TextAnimationKey, token);
        await Wait.Until(() => _closeUpTextAreaView.IsVoiceFinish, token);
        await ShowPortraitAsync();
    }

    async Task ShowPortraitAsync()
    {
        _step = Step.Portrait;
        _closeUpTextAreaView.Node.Active = false;
        _closeUpAreaView.Node.Active = true;
        await _closeUpAreaView.PlayAsync(_awakened);
        _allSkipButton.Node.Active = false;
        _step = Step.End;
    }

    void GoOn()
    {
        switch (_step)
        {
            case Step.Speech: _closeUpTextAreaView.Skip(); break;
            case Step.Portrait: _closeUpAreaView.Skip(); break;
            default: Close(); break;
        }
    }

    void Close()
    {
        if (_isClosing) return;
        _isClosing = true;
        _show.Cancel();
        _closeUpTextAreaView.Skip();
        _allSkipButton.Node.Active = _tapArea.Node.Active = false;
        _onClose.OnNext(Unit.Default);
    }

    // For screenshots: both methods stop the sequence and jump to one of its parts.

    public void AdvanceToCharaViewForCapture()
    {
        _show.Cancel();
        Node.Run(ShowPortraitAsync);
        _closeUpAreaView.Skip();
    }

    /// <param name="targetFrame">The frame of the text's clip to show, counted at the clip's own frame rate.</param>
    public async Task AdvanceToCloseUpTextForCapture(int targetFrame)
    {
        _show.Cancel();
        _step = Step.Speech;
        _closeUpAreaView.Node.Active = false;
        _closeUpTextAreaView.Node.Active = true;
        _closeUpTextAreaView.SetupAwakened(_awakened.UniqId, _awakened.Rarity);
        _closeUpTextAreaView.Animation.Play(TextAnimationKey);
        await Wait.Frame(Node.Life);
        if (_closeUpTextAreaView.Animation[TextAnimationKey] is { FrameRate: > 0 } show)
        {
            show.Time = targetFrame / show.FrameRate;
            show.Speed = 0;
        }
    }
}
