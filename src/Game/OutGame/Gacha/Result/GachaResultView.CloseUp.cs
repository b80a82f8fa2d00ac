using Shared.Audio;

namespace Ostra.OutGame.Gacha;

public enum CloseUpState { None = 0, CloseUpText = 1, CloseUp = 2 }

/// <summary>This part shows each item close up. The rarest couriers say something first.</summary>
partial class GachaResultView
{
    const string TextAnimationKey = "Show";
    const int TalkingRarity = 3;

    CloseUpState _closeUpState;
    /// <summary>The index of the item that is shown, or comes next.</summary>
    int _closeUpIndex;
    bool _isTapLocked, _isCloseUpDue = true;
    CancellationTokenSource? _textCloseUp;

    static bool HasEnded(ClipPlayer animation, string state) => animation[state] is not { Progress: < 1 };
    static void Finish(ClipPlayer animation, string state)
    {
        if (animation[state] is { } running) running.Time = running.Length;
    }

    void OnTap()
    {
        if (_isTapLocked) return;
        switch (_state.Value)
        {
            case ResultAnimeState.FirstCutAnime:
                _listView.StopAllGachaSE();
                _state.Value = ResultAnimeState.SecondCutAnime;
                break;
            case ResultAnimeState.SecondCutAnime:
                _listView.StopAllGachaSE();
                _listView.SecondDisposable?.Dispose();
                _listView.ShowSkipCut2Anime();
                _state.Value = ResultAnimeState.ListAnime;
                break;
            default:
                if (_isCloseUpDue) ShowNext();
                else if (IsSeen()) Advance();
                break;
        }
    }

    /// <summary>Returns whether the close-up of the current item has ended. If not, skips the rest of it, unless the item is new.</summary>
    bool IsSeen()
    {
        var isNew = _results[_closeUpIndex].IsNew;
        if (_closeUpState == CloseUpState.CloseUpText)
        {
            // The text of a new courier can only be skipped once its animation has ended. The close-up follows without another tap.
            if (!isNew || HasEnded(_closeUpTextAreView.Animation, TextAnimationKey)) _closeUpTextAreView.Skip();
            return false;
        }
        if (_closeUpState == CloseUpState.None) return true;
        var animation = _closeUpAreView.Animation;
        var state = CloseUpAreaView.GetAnimeKey(_results[_closeUpIndex].ItemType);
        if (HasEnded(animation, state)) return true;
        if (!isNew) Finish(animation, state);
        return false;
    }

    void Advance()
    {
        _listView.StopAllGachaSE();
        _closeUpIndex++;
        _isCloseUpDue = true;
        ShowNext();
    }

    void ShowNext()
    {
        _listView.StopAllGachaSE();
        if (_closeUpIndex >= _results.Count)
        {
            ShowFinalList();
            return;
        }
        _isCloseUpDue = false;
        _isTapLocked = true;
        AudioMixerOperator.PlaySe(SoundCatalogue.Se.Gacha.GachaFireOpen);
        AudioMixerOperator.Instance.PlayOneShot(SoundCatalogue.Group.Se.Gacha1, SoundCatalogue.Se.Collect, false);
        _closeUpAreView.NewIconAnimeHide();
        WhiteOut(HideAnimationKey, () =>
        {
            WhiteOut(ShowAnimationKey);
            ShowCloseUp(_results[_closeUpIndex]);
            _isTapLocked = false;
        });
    }

    void ShowCloseUp(GachaResultItemDto item)
    {
        _closeUpState = CloseUpState.None;
        if ((ItemType)item.ItemType == ItemType.Character && item.Rarity == TalkingRarity) ShowText(item);
        else if ((ItemType)item.ItemType is ItemType.Character or ItemType.SupportCard) ShowArea(item);
    }

    void ShowArea(GachaResultItemDto item)
    {
        _closeUpAreView.Animation.Stop();
        _closeUpAreView.Setup(item);
        // Deactivate and activate the view, to restart everything in it.
        _closeUpAreView.Node.Active = false;
        _closeUpAreView.Node.Active = true;
        _listView.ShowList(false);
        AudioMixerOperator.Instance.Stop(SoundCatalogue.Group.Bgm.Bgs1);
        _closeUpAreView.Animation.Play(CloseUpAreaView.GetAnimeKey(item.ItemType));
        _closeUpState = CloseUpState.CloseUp;
    }

    void ShowText(GachaResultItemDto item)
    {
        _closeUpTextAreView.Animation.Stop();
        AudioMixerOperator.Instance.Stop(SoundCatalogue.Group.Bgm.Bgs1);
        _closeUpTextAreView.Setup(item.Character);
        _closeUpAreView.Node.Active = false;
        _closeUpTextAreView.Node.Active = true;
        _listView.ShowList(false);
        _closeUpState = CloseUpState.CloseUpText;
        _textCloseUp?.Cancel();
        _textCloseUp = CancellationTokenSource.CreateLinkedTokenSource(Node.Life);
        Node.Run(() => ShowAreaAfterWordsAsync(item, _textCloseUp.Token));
    }

    async Task ShowAreaAfterWordsAsync(GachaResultItemDto item, CancellationToken token)
    {
        await _closeUpTextAreView.Animation.PlayAsTask(TextAnimationKey, token);
        await Wait.Until(() => _closeUpTextAreView.IsVoiceFinish, token);
        _listView.StopAllGachaSE();
        ShowArea(item);
        _closeUpTextAreView.Node.Active = false;
    }

    void ShowFinalList()
    {
        _listView.HideTapAnime();
        _allSkipButton.Node.Active = _tapArea.Node.Active = false;
        _whiteOut?.Dispose();
        ShowAll();
    }

    // For screenshots of a close-up.

    public async Task AdvanceToCloseUpForCapture(float timeoutSeconds)
    {
        if (!await HasResultsAsync(timeoutSeconds)) return;
        _closeUpIndex = 0;
        ShowArea(_results[0]);
        Finish(_closeUpAreView.Animation, CloseUpAreaView.GetAnimeKey(_results[0].ItemType));
    }

    /// <param name="targetFrame">The frame of the text's clip to show, counted at the clip's own frame rate.</param>
    public async Task AdvanceToCloseUpTextForCapture(int targetFrame, float timeoutSeconds)
    {
        if (!await HasResultsAsync(timeoutSeconds)) return;
        _closeUpIndex = 0;
        if (_results[0].Character is not { } character) return;
        _closeUpAreView.Node.Active = false;
        _closeUpTextAreView.Animation.Stop();
        _closeUpTextAreView.Setup(character);
        _closeUpTextAreView.Node.Active = true;
        _closeUpTextAreView.Animation.Play(TextAnimationKey);
        await Wait.Frame(Node.Life);
        if (_closeUpTextAreView.Animation[TextAnimationKey] is { FrameRate: > 0 } show)
        {
            show.Time = targetFrame / show.FrameRate;
            show.Speed = 0;
        }
    }

    async Task<bool> HasResultsAsync(float timeoutSeconds)
    {
        for (var waited = 0f; _results.Count == 0 && waited <= timeoutSeconds; waited += Time.Delta) await Wait.Frame(Node.Life);
        return _results.Count > 0;
    }
}
