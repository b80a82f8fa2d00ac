/*
 * Wires the map's title, training button and mini-game button to their stores. Setup runs first
 * and calls BindTraining and BindMiniGames before it merges the taps of both buttons into one
 * stream. From then on title, balloon and effects follow their subscriptions, while the mini-game
 * badges keep what was read during Setup.
 */
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Map;

/// <summary>Says where the player is, and leads to training and mini-games.</summary>
public sealed class MapUIView : SimpleViewBase
{
    public const string ShowAnimationKey = "Show", HideAnimationKey = "Hide";
    [States(ShowAnimationKey, HideAnimationKey)]
    ClipPlayer _animation = null!;
    Text _mapNumberText = null!, _areaNameText = null!, _mapNameText = null!, _trainingStageNotiText = null!;
    CommonButton _trainingStageButton = null!, _miniGameButton = null!;
    Node _trainingStageNoti = null!, _miniGameNoti = null!, _miniGamePoint = null!, _trainingBoostAnimation = null!;
    Node _platinumVipPassAnimation = null!;

    public override void Setup()
    {
        var map = MapStore.Instance;
        _animation.Play1Frame(ShowAnimationKey);
        // Only the first progress update starts the clip, so later ones don't replay it. Until
        // then the view rests on the clip's first frame.
        map.ProgressUpdated.Take(1).Subscribe(_ => LoadingScreen.WhenGone(this, () => _animation.Play(ShowAnimationKey))).AddTo(this);
        // Show the current title, too: after a stage, the player is usually on the same map as before, and no new title follows.
        map.AreaTitle.Subscribe(title =>
        {
            // A null title leaves the previous texts standing.
            if (title is not null)
            {
                _mapNumberText.Value = $"{title.AreaNumber}";
                _areaNameText.Value = title.AreaName;
                _mapNameText.Value = title.MapName;
            }
        }).AddTo(this);
        BindTraining();
        BindMiniGames();
        // If both buttons are tapped at once, only the first tap counts, as both leave the map.
        _trainingStageButton.OnClickDefendChattering.Select(_ => (Action)GoToTraining)
            .Merge(_miniGameButton.OnClickDefendChattering.Select(_ => (Action)GoToMiniGames))
            .ThrottleFirst(TimeSpan.FromSeconds(.5), Time.Real).Subscribe(go => go()).AddTo(this);
    }

    /// <summary>Binds the training button: a balloon says what is special today, and a pass or boost adds an effect.</summary>
    void BindTraining()
    {
        var passes = VipPassStore.Instance;
        passes.PassState.Subscribe(state => EventBus.Instance.Publish(new ApplyVipPassStateAction(state, Refresh: false))).AddTo(this);
        // Requested after the subscription above, so that a state which changes in response is
        // already passed on.
        EventBus.Instance.Publish(new RequestVipPassStateAction());
        MapStore.Instance.NoticeWord.CombineLatest(TrainingStageStore.Instance.DropState, (word, boost) => (word, boost.Kind))
            .Subscribe(now =>
        {
            var (word, boost) = now;
            var isBoosted = boost is TrainingBoostKind.TrainingBoost or TrainingBoostKind.TrainingBoostAndPlatinumVipPass;
            // A word from the store wins. Only an empty one is replaced: with PlatinumVipPass the
            // key ends in "platinum", with either boosted kind in "training_boost". Without a
            // boost the word stays empty, which hides the balloon.
            if (word.Length == 0 && boost != TrainingBoostKind.None)
                word = CommonTexts.GetText("map_training_stage_button_balloon_" + (isBoosted ? "training_boost" : "platinum"));
            _trainingStageNoti.Active = word.Length > 0;
            _trainingStageNotiText.Value = word;
            _trainingBoostAnimation.Active = isBoosted;
            // The combined kind counts as boosted, so the two effects are never active together.
            _platinumVipPassAnimation.Active = boost == TrainingBoostKind.PlatinumVipPass;
        }).AddTo(this);
        this.RefreshRegularly(MapStore.Instance.RefreshNoticeWord);
        _trainingStageButton.Setup(SoundCatalogue.Se.Pop);
    }

    static void GoToTraining() => SceneNavigator.ChangeScene(new TrainingStageSceneContext(false));

    void BindMiniGames()
    {
        var games = MiniGameMapIconStore.Instance;
        games.Initialize();
        _miniGamePoint.Active = MiniGameMapIconStore.IsIconPeriod;
        // The badge needs an unplayed game and also a scene to play it in.
        _miniGameNoti.Active = games.HasUnplayed && Scenes.Exists(SceneNames.OutGameMiniGameTop);
        _miniGameButton.Setup(SoundCatalogue.Se.Pop);
    }

    static void GoToMiniGames()
    {
        // Maintenance is checked at the tap, not during Setup, so a change in between counts.
        if (!MiniGameMapIconStore.Instance.AllInMaintenance) SceneNavigator.ChangeScene(new MiniGameTopSceneContext());
        else Notices.Tell(PopupTexts.Confirm, LocalizedText.Get("mini-game-failure-reason-popup-description-for-all-maintenance"));
    }
}
