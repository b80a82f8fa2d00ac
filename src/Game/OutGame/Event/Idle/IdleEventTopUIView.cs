using Ostra.OutGame.Map;
using Ostra.OutGame.Stage;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Event.Idle;

public sealed class IdleEventTopRootView : SimpleRootView;

/// <summary>The user interface around the ride: its buttons, offers, stories and messages.</summary>
public sealed partial class IdleEventTopUIView : SimpleViewBase
{
    [States("Show", "Hide", "ShowBoostTime", "HideBoostTime", "ShowNormalToBoostTime", "ShowBoostTimeToNormal", "ShowWash", "HideWash", "ShowNormalToWash")]
    ClipPlayer _animation = null!;
    CommonButton _mapButton = null!, _limitedCourseButton = null!, _normalCourseButton = null!, _storyButton = null!,
        _stageSkipButton = null!, _boostTimeButton = null!, _gasolineButton = null!, _bikeWashTutorialButton = null!, _completeBikeWashButton = null!;
    Image _limitedCourseButtonThumb = null!, _normalCourseButtonThumb = null!;
    Node _limitedCourseNoti = null!, _boostTimeButtonBalloon = null!, _gasolineButtonNoti = null!, _emergencyStop = null!;
    Node _bikeWashComplete = null!;
    Text _boostTimeButtonBalloonText = null!;
    EventButtons _buttons = null!;
    MapLotteryButtonView _mapLotteryButtonView = null!;
    bool _isShown;

    static IdleEventModel Ride => IdleEventModel.Instance;
    static IdleCharacterState State => Ride.CharacterState.CurrentValue.State;
    static void Publish<T>(T message) => EventBus.Instance.Publish(message);

    public override void Setup()
    {
        if (!Ride.IsOpen)
        {
            TellAndLeave(IdleEventTexts.GetText(Ride.EventMaster is { IsMaintenance: true } ? "maintenance_desc" : "not_open_event"));
            return;
        }
        _mapButton.OnClickOnce.Subscribe(_ => GoToMap()).AddTo(this);
        _storyButton.WhenTapped(OpenStoryChart);
        _buttons.Setup(EventKind.Idle, Ride.EventId);
        _mapLotteryButtonView.Setup();
        SetupCourseButtons();
        SetupOffers();
        _bikeWashTutorialButton.WhenTapped(() => Publish(new ShowHelpPagesAction(TutorialType.IdleEventBikeWashTutorial)));
        _completeBikeWashButton.OnClickOnce.Subscribe(_ => Publish(new IdleEventTopReturnAction())).AddTo(this);
        Ride.DriveStarted.Take(1).Subscribe(_ => Node.Run(async () =>
        {
            await Wait.Frames(1, Node.Life);
            PlayShow();
        })).AddTo(this);
        Ride.CharacterState.Skip(1).Subscribe(state => Node.Run(() => FollowAsync(state.State))).AddTo(this);
        Ride.StageDetailRequested.Subscribe(stage => Node.Run(() => ShowStageAsync(stage))).AddTo(this);
        Ride.EventEnded.Subscribe(_ =>
        {
            var resultEnd = TimeUtility.FormatDateTime(Ride.EventMaster!.ResultEndDate, withZone: true);
            TellAndLeave(CommonTexts.Format("finish_idle_event_desc", resultEnd));
        }).AddTo(this);
        App.Paused.Subscribe(_ => Publish(new IdleAppPausedAction())).AddTo(this);
    }

    void TellAndLeave(string message) =>
        Notices.Tell(PopupTexts.Confirm, message).OnClose.Subscribe(_ => GoToMap()).AddTo(this);

    static void GoToMap() => SceneNavigator.ChangeScene(new MapSceneContext());

    static void OpenStoryChart() =>
        SceneNavigator.OpenSubScene(new IdleEventStoryChartSceneContext(Ride.EventId, (int)Ride.CourseType - 1));

    /// <summary>Shows the details of a stage. A boss is introduced first.</summary>
    static async Task ShowStageAsync(StageKey stage)
    {
        if (Ride.EndIfOver()) return;
        await Ride.IntroduceBossAsync(stage.StageId);
        var road = Ride.ChapterInfo.CurrentValue!;
        AppServices.PopupProvider.Provide<IdleStageDetailPopup>()
            .Setup(stage, $"{LocalizedText.Get("label-idle-event-chapter-view-course-number")} {road.CurrentCourseNumber}", road.Title);
    }

    // The two courses

    void SetupCourseButtons()
    {
        var isNormal = Ride.CourseType == IdleContentKind.Normal;
        _limitedCourseButton.Node.Active = isNormal;
        _normalCourseButton.Node.Active = !isNormal;
        _limitedCourseButtonThumb.Sprite = ResourceLoader.LoadBikeThumbnail("ch_002_001_bike_thumb");
        _normalCourseButtonThumb.Sprite = ResourceLoader.LoadBikeThumbnail("ch_001_001_bike_thumb");
        _limitedCourseNoti.Active = Ride.PlayerIdle is { CurrentLimitedChapterId: > 0, IsShowLimitedCourseNoti: false };
        _limitedCourseButton.OnClickDefendChattering.Merge(_normalCourseButton.OnClickDefendChattering).Subscribe(_ => ChangeCourse())
            .AddTo(this);
    }

    void ChangeCourse()
    {
        if (Ride is { CourseType: IdleContentKind.Normal, PlayerIdle.CurrentLimitedChapterId: < 1 })
        {
            TellWhoOpensCourse();
            return;
        }
        _limitedCourseNoti.Active = false;
        if (Ride.PlayerIdle is { IsShowLimitedCourseNoti: false }) Publish(new IdleLimitedCourseNoticeSeenAction());
        var (other, word) = Ride.CourseType == IdleContentKind.Normal ? (IdleContentKind.Limited, "limited")
            : (IdleContentKind.Normal, "normal");
        Notices.Ask(IdleEventTexts.GetText($"change_{word}_course_popup_title"), IdleEventTexts.GetText($"change_{word}_course_popup_description"),
            () => Publish(new IdleCourseSelectAction(other)), LocalizedText.Get("const-button-yes"), LocalizedText.Get("const-button-no"),
            attention: IdleEventTexts.GetText($"change_{word}_course_popup_attention"));
    }

    static void TellWhoOpensCourse()
    {
        if (Ride.LimitedCourseOpener is not { } courier) return;
        var popup = AppServices.PopupProvider.Provide<AnnounceLimitedCoursePopup>();
        popup.Setup(courier);
        popup.YesButtonInput.OnClickOnce.Subscribe(_ => SceneNavigator.ChangeScene(new GachaTopSceneContext(Ride.EventMaster!.GachaId)))
            .AddTo(popup);
    }

    // What the riders are doing

    async Task FollowAsync(IdleCharacterState state)
    {
        ShowSkipButton();
        switch (state)
        {
            case IdleCharacterState.StartStopBikeForStageEvent: AllowCourses(false); break;
            case IdleCharacterState.EndStopBikeForStageEvent: AllowCourses(true); break;
            case IdleCharacterState.EnterSubCharacterForBoostTimeFromAd
                or IdleCharacterState.EnterSubCharacterForBoostTimeFromPresent:
                Change("ShowNormalToBoostTime");
                break;
            case IdleCharacterState.EndBoostTimeEffect: Change("ShowBoostTimeToNormal"); break;
            case IdleCharacterState.StartStopBikeWash:
                AllowCourses(false);
                // The player hears the splash before the message appears.
                AudioMixerOperator.PlaySe(SoundCatalogue.Se.IdleEmergencyBikeWash);
                if (_isShown) await _animation.PlayAsTask("ShowNormalToWash", Node.Life);
                await Wait.Seconds(.4f, Node.Life);
                ShowWash();
                break;
            case IdleCharacterState.StopBikeWash:
                ShowWash();
                await FreeScreen.WaitAsync(Node.Life);
                Publish(new ShowTutorialAction(TutorialType.IdleEventBikeWashTutorial));
                break;
            case IdleCharacterState.CompleteBikeWash:
                _emergencyStop.Active = _bikeWashTutorialButton.Node.Active = false;
                await Wait.Seconds(.5f, Node.Life);
                AudioMixerOperator.PlaySe(SoundCatalogue.Se.IdleBikeWashComplete);
                _bikeWashComplete.Active = _completeBikeWashButton.Node.Active = true;
                break;
        }
    }

    void AllowCourses(bool isAllowed)
    {
        _limitedCourseButton.SetInteractable(isAllowed);
        _normalCourseButton.SetInteractable(isAllowed);
    }

    // Showing and hiding the buttons

    void PlayShow()
    {
        _isShown = true;
        ShowSkipButton();
        switch (State)
        {
            case IdleCharacterState.StopBikeWash:
                ShowWash();
                break;
            case IdleCharacterState.EnterSubCharacterForBoostTimeFromAd or IdleCharacterState.EnterSubCharacterForBoostTimeFromPresent
                or IdleCharacterState.StartBoostTimeEffect or IdleCharacterState.BoostTime:
                _animation.Play("ShowBoostTime");
                break;
            default:
                _animation.Play("Show");
                break;
        }
    }

    void Change(string state)
    {
        if (_isShown) _animation.Play(state);
    }

    void ShowWash()
    {
        if (_animation.Current != "ShowWash") _animation.Play("ShowWash");
    }

    public Task PlayHide(CancellationToken cancellation)
    {
        if (!_isShown) return Task.CompletedTask;
        var clip = State switch
        {
            IdleCharacterState.StartBoostTimeEffect or IdleCharacterState.BoostTime => "HideBoostTime",
            IdleCharacterState.StartStopBikeWash or IdleCharacterState.StopBikeWash or IdleCharacterState.CompleteBikeWash => "HideWash",
            _ => "Hide",
        };
        return _animation.PlayClosing(clip, cancellation);
    }
}
