/*
 * Leads from a draw to its result through an opening video and a rarity video. Setup reads the
 * last draw, subscribes to both videos and loads them; the opening starts when both are loaded.
 * The first tap switches to the rarity video, and a second tap, the end of that video or a
 * confirmed skip leads to GoToResult. The tap count decides which of these steps comes next.
 */
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Gacha;

/// <summary>Plays two videos. The first one waits for the player's tap, the light of the second one hints at how good the draw is.</summary>
public sealed class GachaView : Component
{
    const string ShowAnimationKey = "Show", LoopAnimationKey = "Loop", ShowRareAnimationKey = "Show_03", LoopRareAnimationKey = "Loop_03";
    const int OpeningVideo = 0, RarityVideo = 1;

    GachaVideoView[] _videoViews = [];
    CommonButton _tapButton = null!, _skipButton = null!;
    [States(ShowAnimationKey, LoopAnimationKey, ShowRareAnimationKey, LoopRareAnimationKey)]
    ClipPlayer _tapAnimation = null!;
    string _gachaTopSceneName = "";
    int _voice = 1, _rarity = 1, _loadedCount, _tapCount;
    GachaVideoView? _current;
    bool _isLeaving;

    public void Setup(string gachaTopSceneName)
    {
        _gachaTopSceneName = gachaTopSceneName;
        if (GachaDraws.LastOf(gachaTopSceneName) is { } draw)
        {
            _voice = GachaTopStore.EffectKindOfItem(draw.CostItemType);
            // Picks the clip of the second video: RankUpEffect.Rarity3 gives 3 and so "gacha_3",
            // while other effects than the two listed, or no draw, give "gacha_1".
            _rarity = draw.RankUpEffect switch { RankUpEffect.Rarity2 => 2, RankUpEffect.Rarity3 => 3, _ => 1 };
        }
        _skipButton.Node.Active = _tapAnimation.Node.Active = false;
        // The subscriptions come before LoadClip, so that a load that completes at once is still
        // counted.
        foreach (var video in _videoViews) video.OnLoadComplete.Take(1).Subscribe(_ => OnLoaded()).AddTo(this);
        _videoViews[OpeningVideo].OnPlayEnd.Take(1).Where(_ => _tapCount == 0).Subscribe(_ => AskForTap()).AddTo(this);
        _videoViews[RarityVideo].OnPlayEnd.Take(1).Subscribe(_ => GoToResult(skipsAll: false)).AddTo(this);
        _videoViews[OpeningVideo].LoadClip("gacha_0");
        _videoViews[RarityVideo].LoadClip($"gacha_{_rarity}");

        _tapButton.WhenTapped(OnTap, SoundCatalogue.Se.Gacha.Gachastart);
        _skipButton.WhenTapped(AskToSkip);
    }

    void OnLoaded()
    {
        // With two videos, the first load makes the count 1 and returns; the second makes it 2 and
        // goes on.
        if (++_loadedCount < _videoViews.Length) return;
        _skipButton.Node.Active = TutorialStore.Instance.Step.CurrentValue == TutorialStep.Complete;
        // A tap during loading has already started the rarity video, so the opening must not start
        // over it.
        if (_tapCount == 0) Play(_videoViews[OpeningVideo]);
    }

    void Play(GachaVideoView video)
    {
        _current = video;
        video.PlayAsync();
    }

    void AskForTap()
    {
        var (show, loop) = _rarity == 3 ? (ShowRareAnimationKey, LoopRareAnimationKey) : (ShowAnimationKey, LoopAnimationKey);
        _tapAnimation.Node.Active = true;
        // The loop only follows if the show clip is still the current one when it ends.
        _tapAnimation.PlayAsObservable(show).Where(_ => _tapAnimation.Current == show).Subscribe(_ => _tapAnimation.Play(loop)).AddTo(this);
    }

    void OnTap()
    {
        _tapCount++;
        if (_tapCount == 1)
        {
            _tapAnimation.Stop();
            _tapAnimation.Node.Active = false;
            Play(_videoViews[RarityVideo]);
            _videoViews[OpeningVideo].Stop();
            AudioMixerOperator.Instance.PlayOneShot(SoundCatalogue.Group.Voice.Voice2,
                string.Format(SoundCatalogue.Voice.Gacha, _voice), false);
        }
        else if (_tapCount == 2)
        {
            // If it was stopped, the screen would be dark until the next scene.
            _videoViews[RarityVideo].Pause();
            GoToResult(skipsAll: false);
        }
    }

    void AskToSkip()
    {
        // Nothing is current until a video has started, hence the null checks. Declining resumes
        // the same video, unless it has already ended.
        _current?.Pause();
        var popup = GachaAllSkipConfirmPopup.Open();
        popup.YesButtonInput.OnClickOnce.Subscribe(_ => GoToResult(skipsAll: true)).AddTo(popup);
        popup.CloseButtonInput.OnClickOnce.Subscribe(_ => _current?.Play()).AddTo(popup);
    }

    void GoToResult(bool skipsAll)
    {
        // The end of the video, a second tap and the skip popup can each lead here; only the first
        // one changes the scene.
        if (_isLeaving) return;
        _isLeaving = true;
        SceneNavigator.ChangeScene(new GachaResultSceneContext(skipsAll, _gachaTopSceneName, GachaDraws.LastOf(_gachaTopSceneName)));
    }
}
