using Ostra.OutGame.Gacha;
using Ostra.OutGame.UI.Popup;
using Shared.Audio;
using Shared.Extension;

namespace Ostra.OutGame.Character;

/// <summary>First the courier is heard, then seen. A tap closes it at the end; before that only the key skips, and asks.</summary>
public sealed class CharacterAwakeningEffectView : Component
{
    enum Step { Words, Portrait, End }

    readonly Subject<Unit> _onClose = new();
    CloseUpTextAreaView _closeUpTextAreaView = null!;
    CharacterAwakeningCloseUpAreaView _closeUpAreaView = null!;
    CommonButton _tapArea = null!;
    CommonTextButton _allSkipButton = null!;
    Step _step;
    bool _isClosing;

    public Observable<Unit> OnClose => _onClose;

    public void Play(AwakeningResultDto awakened)
    {
        _tapArea.Setup("", CommonConstants.GetInt("gacha_tap_interval"));
        _tapArea.OnClickDefendChattering.Subscribe(_ =>
        {
            if (_step == Step.End || awakened.CanHurry) GoOn();
        }).AddTo(this);
        _allSkipButton.OnClickDefendChattering.Subscribe(_ =>
        {
            if (awakened.IsNews) GoOn();
            else SkipQuestion.Ask("character-awakening-effect-popup-skip-title", "character-awakening-effect-popup-skip-description", Close);
        }).AddTo(this);
        Node.Run(() => PlayAsync(awakened));
    }

    async Task PlayAsync(AwakeningResultDto awakened)
    {
        var audio = AudioMixerOperator.Instance;
        audio.PlayOneShot(SoundCatalogue.Group.Se.Root, SoundCatalogue.Se.Gacha.GachaFireOpen, false);
        audio.PlayOneShot(SoundCatalogue.Group.Se.Gacha1, SoundCatalogue.Se.Collect, false);
        audio.Stop(SoundCatalogue.Group.Bgm.Bgs1);
        _closeUpTextAreaView.SetupAwakened(awakened.UniqId, awakened.Rarity);
        _closeUpTextAreaView.Node.Active = true;
        await _closeUpTextAreaView.Animation.PlayAsTask("Show", Node.Life);
        await Wait.Until(() => _closeUpTextAreaView.IsVoiceFinish, Node.Life);
        if (_isClosing) return;

        _step = Step.Portrait;
        (_closeUpTextAreaView.Node.Active, _closeUpAreaView.Node.Active) = (false, true);
        await _closeUpAreaView.PlayAsync(awakened);
        _allSkipButton.Node.Active = false;
        _step = Step.End;
    }

    void GoOn()
    {
        switch (_step)
        {
            case Step.Words: _closeUpTextAreaView.Skip(); break;
            case Step.Portrait: _closeUpAreaView.Skip(); break;
            default: Close(); break;
        }
    }

    void Close()
    {
        if (_isClosing) return;
        _isClosing = true;
        _closeUpTextAreaView.Skip();
        _allSkipButton.Node.Active = _tapArea.Node.Active = false;
        _onClose.OnNext(Unit.Default);
    }
}
