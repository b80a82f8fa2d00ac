/*
 * Shows one mini-game's entrance and leads on to play, missions, help or the list of games. Setup
 * connects the buttons and stores; the content arrives later through TopInfo, which sets the
 * game's ID and refreshes the play button and missions. PlayIntro depends on that ID. Two kinds of
 * game share the screen: Nuts has limited plays, a pass and a confirmation popup, while the other
 * kind starts directly.
 */
using Ostra.Nuts.InGame;
using Ostra.OutGame.Map;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.MiniGames;

/// <summary>The entrance screen of a mini-game, with a video, what the player has reached, and what can still be earned.</summary>
public sealed class MiniInGameTopBaseView : MiniGameMenuView
{
    const string Texts = "mini-in-game-top-", NutsTexts = "mini-nuts-in-game-top-";

    Image _titleLogo = null!, _valueFieldTitleImage = null!;
    Text _valueFieldTitleText = null!, _valueText = null!, _missionBalloonText = null!, _gameStartBalloonText = null!;
    CommonButton _backButton = null!, _goToInGameButton = null!, _goToMissionButton = null!, _helpButton = null!;
    MapGoldPassView _vipButton = null!;
    Node _missionBalloon = null!, _gameStartBalloon = null!, _exclamationNoti = null!;
    MiniInGameTopVideoView _miniInGameTopVideoView = null!;
    /// <summary>
    /// Stays 0 until the first top info arrives, which PlayIntro uses as its sign that there is
    /// something to show.
    /// </summary>
    int _miniGameId;

    static MiniGameType Kind => MiniGameTopStore.Instance.Kind;

    public override void Setup()
    {
        _backButton.Setup(SoundCatalogue.Se.Close);
        _backButton.OnClickOnce.Subscribe(_ => GoToMiniGameList()).AddTo(this);
        _helpButton.WhenTapped(() => RequestTutorial(isFirstTime: false));
        // The ID is read at the tap, not here, where it isn't known yet.
        _goToMissionButton.WhenTapped(() => SceneNavigator.ChangeScene(new MiniGameMissionSceneContext(_miniGameId, MissionCategory.Daily)));
        _goToInGameButton.WhenTapped(Play);
        _vipButton.Setup(() => AppServices.PopupProvider.Provide<NutsInGameTopVipConfirmPopup>().Setup());
        // A pass changes the play status, so the button and its balloon are worked out again after
        // a purchase.
        GoldPass.Bought.Subscribe(_ => RefreshPlayButton()).AddTo(this);
        MiniGameTopStore.Instance.Maintenance.Subscribe(_ => ShowMaintenancePopup()).AddTo(this);
        MiniGameTopStore.Instance.TopInfo.Subscribe(OnTopInfo).AddTo(this);
    }

    /// <summary>Starts the screen when it has become visible. New players then see the tutorial.</summary>
    public void PlayIntro()
    {
        // During maintenance there is nothing to show.
        if (_miniGameId > 0) _panel.Play(ShowAnimationKey, () => RequestTutorial(isFirstTime: true));
    }

    /// <param name="isFirstTime">Whether to show it only if the player hasn't seen it yet.</param>
    void RequestTutorial(bool isFirstTime)
    {
        var lesson = Kind == MiniGameType.Merge ? TutorialType.MiniMerge : TutorialType.MiniNuts;
        if (isFirstTime) TutorialStore.Instance.ShowTutorialIfNew(lesson);
        else TutorialStore.Instance.ShowHelpPages(lesson);
    }

    void OnTopInfo(IMiniGameTop info)
    {
        _miniGameId = info.MiniGameId;
        // The type of the info picks the asset family, and D3 pads the ID to three digits: a score
        // for game 2 loads "bnr_mg_n_002_logo".
        var letter = info is MiniGameTopScoreDto ? 'n' : 'm';
        PaintedName.Show(_titleLogo, ResourceLoader.LoadMiniGameBanner($"bnr_mg_{letter}_{_miniGameId:D3}_logo"),
            MiniGameMasterAPI.GetMiniGameEntity(_miniGameId)?.Title ?? "");
        _miniInGameTopVideoView.Show($"Movie/MiniGame/video_mg_{letter}_{_miniGameId:D3}");
        if (info is MiniGameTopScoreDto(_, var stage, _))
        {
            // `stage` is the next one: it hasn't been solved yet.
            var limit = MiniGameConstants.GetInt("nuts_limit_stage_number");
            _valueFieldTitleText.Value = LocalizedText.Get(NutsTexts + "value-field-title-text");
            // Shows solved stages, capped at the limit. With a limit of 100, stage 100 shows 99
            // and stage 101 shows "100+". Max keeps a stage of 0 from showing -1.
            _valueText.Value = limit < stage ? $"{limit:N0}+" : $"{Math.Max(0, stage - 1):N0}";
        }
        else if (info is MiniGameTopEntryDto(_, var best)) _valueText.Value = $"{best:N0}";
        _valueFieldTitleImage.Node.Active = Kind == MiniGameType.Merge;
        _valueFieldTitleText.Node.Active = Kind == MiniGameType.Nuts;
        RefreshPlayButton();
        RefreshMissions(info);
        EventBus.Instance.Publish(new RequestVipPassSetAction());
    }

    /// <summary>
    /// Loads the plays again with the current pass state before each reading, so callers don't see
    /// a status from before a purchase. CurrentPlay must have been set by the store's Initialize.
    /// </summary>
    static NutsPlayStatus PlayStatus()
    {
        var plays = MiniGameMapIconStore.Instance.CurrentPlay!;
        plays.Load(GoldPass.IsActive);
        return plays.Status();
    }

    void RefreshPlayButton()
    {
        // Set before the early return, so that both are hidden for other kinds of game, which have
        // no play status to read.
        _vipButton.Node.Active = _gameStartBalloon.Active = Kind == MiniGameType.Nuts;
        if (Kind != MiniGameType.Nuts) return;
        var status = PlayStatus();
        // Without a pass, the button stays enabled: the popup that it opens offers one.
        _goToInGameButton.SetInteractable(status.CanPlay || !GoldPass.IsActive);
        _gameStartBalloonText.Value = StartText(status);
    }

    /// <summary>
    /// There are three cases: no play left, plays that come with the VIP appeal, counted by
    /// RemainingPlays, and plays still free of it, counted by PlaysBeforeAppeal.
    /// </summary>
    static string StartText(NutsPlayStatus status)
    {
        if (!status.CanPlay) return LocalizedText.Get(NutsTexts + "daily-play-count-limit-text");
        return status.ShowVipAppeal
            ? LocalizedText.Format(NutsTexts + "ad-play-text", status.RemainingPlays)
            : LocalizedText.Format(NutsTexts + "not-ad-play-text", status.PlaysBeforeAppeal);
    }

    void Play()
    {
        if (Kind != MiniGameType.Nuts)
        {
            SceneNavigator.ChangeScene(new MiniMergeInGameSceneContext(_miniGameId));
            return;
        }
        // The status is read anew at the tap, as the balloon may be out of date. Only a play
        // without the appeal starts at once; otherwise the popup decides. It gets a function
        // instead of a value, so it can ask for the status again, and a play started through it is
        // marked as paid.
        if (PlayStatus() is { CanPlay: true, ShowVipAppeal: false }) NutsNavigation.ToPlay(_miniGameId);
        else NutsAdConfirmPopup.Open(_miniGameId, NutsAdConfirmKind.Play, () => NutsAidStatus.Of(PlayStatus()),
            () => NutsNavigation.ToPlay(_miniGameId, isPaid: true));
    }

    /// <summary>
    /// The exclamation mark stands for rewards to claim, the balloon for missions still to do, so
    /// they show independently. An empty text hides the balloon.
    /// </summary>
    void RefreshMissions(IMiniGameTop info)
    {
        var missions = MiniGameMissionStore.Instance;
        _exclamationNoti.Active = missions.TotalClaimableCount > 0;
        _missionBalloonText.Value = BalloonText();
        _missionBalloon.Active = _missionBalloonText.Value.Length > 0;

        string BalloonText()
        {
            // The first open main mission in list order wins. Daily missions are only counted when
            // there is none.
            if (missions.MainMissions.Find(IsOpen) is { } next) return Describe(next);
            var openCount = missions.DailyMissions.Count(IsOpen);
            return openCount > 0 ? LocalizedText.Format(Texts + "daily-mission-balloon-text", openCount) : "";
        }

        // A mission that has reached its MaxCount is no longer open, even if its reward hasn't
        // been claimed.
        static bool IsOpen(MissionItemDto mission) => mission.IsActive && mission.CurrentCount < mission.MaxCount;

        string Describe(MissionItemDto main)
        {
            var reward = main.RewardName;
            var amount = main.ItemDto.Amount;
            if (info is not MiniGameTopScoreDto(_, var stage, _))
                return LocalizedText.Format(Texts + "main-mission-balloon-text", main.MaxCount, reward, amount);
            // The stage is the next one to solve, hence the + 1: with a goal of 10 and stage 8, 7
            // are solved and 10 - 8 + 1 = 3 are left. Max prevents a negative count once the goal
            // is passed.
            var left = Math.Max(0, main.MaxCount - stage + 1);
            return LocalizedText.Format(Texts + "nuts-main-mission-balloon-text", left, reward, amount);
        }
    }

    static void ShowMaintenancePopup()
    {
        var popup = Notices.TellWithClose(LocalizedText.Get(Texts + "failure-reason-popup-title"),
            LocalizedText.Get("mini-in-game-failure-reason-popup-description-for-maintenance"));
        // Closing the popup also leaves the screen, since it has no content during maintenance.
        popup.CloseButtonInput.OnClickOnce.Subscribe(_ => GoToMiniGameList()).AddTo(popup);
    }

    static void GoToMiniGameList() => SceneNavigator.GoBack(new MiniGameTopSceneContext());
}
