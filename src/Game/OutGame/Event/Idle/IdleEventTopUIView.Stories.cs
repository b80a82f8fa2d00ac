using Ostra.OutGame.Map;
using Ostra.Stores;

namespace Ostra.OutGame.Event.Idle;

// The stories, effects and messages of the ride. Each task ends when the player has seen them.
partial class IdleEventTopUIView : IIdleEventScreen
{
    IdleCourseStartClearEffectView _normalChapterStartClearAnimeObject = null!, _limitedChapterStartClearAnimeObject = null!;
    EventLogoAnimation _eventLogoAnime = null!;
    EventClearEffectView _eventClearEffectView = null!;
    TutorialPopupView _tutorialPopupView = null!;
    Camera _uiCamera = null!;

    public async Task PlayStoryAsync(IdleStoryPlayDto story)
    {
        if (story.Timing == IdleStoryTiming.Opening) await ShowLogoAsync(Ride.CourseType);
        if (!story.IsKnown) await StoryPlayer.PlayOverSceneAsync(story.StoryPath, StoryPosition.Middle, Node.Life);
        if (!TutorialAPI.IsCompleted(TutorialType.IdleEventTutorial))
        {
            var learnt = _tutorialPopupView.OnClose.FirstAsync(Node.Life);
            Publish(new ShowTutorialAction(TutorialType.IdleEventTutorial));
            await learnt;
        }
        if (story.Timing == IdleStoryTiming.Ending) await InFrontOfHeader.ShowAsync(_uiCamera, () => CelebrateAsync(story.Result));
    }

    Task ShowLogoAsync(IdleContentKind course)
    {
        var isLimited = course == IdleContentKind.Limited;
        var background = isLimited ? Ride.EventMaster?.LimitedStoryChartBgPath : Ride.EventMaster?.NormalStoryChartBgPath;
        _eventLogoAnime.SetBackground(background ?? "");
        return InFrontOfHeader.ShowAsync(_uiCamera, () => _eventLogoAnime.PlayAsync(EventKind.Idle, Ride.EventId, Node.Life));
    }

    Task CelebrateAsync(IdleStoryResult result)
    {
        _eventClearEffectView.Setup(ResourceLoader.LoadIdleEventLogo(Ride.EventId));
        return Ride.CourseType == IdleContentKind.Limited ? _eventClearEffectView.DisplayLimitedClearEffect(Node.Life)
            : _eventClearEffectView.DisplayClearEffect(result, Node.Life);
    }

    public async Task ReplayStoriesAsync(IReadOnlyList<IdleStoryPlayDto> stories)
    {
        if (stories.Count == 0) return;
        Publish(new DimChartAction());
        StoryPlayer.RememberMusic();
        try
        {
            // Otherwise the buttons would surround the logo.
            await PlayHide(Node.Life);
            if (stories.FirstOrDefault(story => IdleEventModel.IsOpening(story.StoryId)) is { } opening)
                await ShowLogoAsync(IdleCourseUtility.GetCourseType(opening.StoryId));
            foreach (var (index, story) in stories.Index())
            {
                if (index > 0) await Wait.Seconds(CommonConstants.GetFloat("story_between_delay_time") / 1000, Node.Life);
                await Wait.EndOfFrame(Node.Life);
                // Each story disposes of its background, so it needs a screenshot of its own.
                await StoryPlayer.PlayAsync(story.StoryPath, await Capture.Screen(Node.Life), Node.Life, idleStoryId: story.StoryId);
            }
        }
        finally
        {
            StoryPlayer.BringMusicBack();
            if (this.IsAlive())
            {
                PlayShow();
                Publish(new UndimChartAction());
            }
        }
    }

    public async Task ShowLapAsync(int lap, string chapter, bool isChartComplete)
    {
        await Notices.Tell(IdleEventTexts.Format("lap_end_popup_title", chapter),
            IdleEventTexts.GetText(isChartComplete ? "lap_end_popup_complete_description" : "lap_end_popup_description"),
            IdleEventTexts.Format("lap_start_popup_button_label", lap)).OnClose.FirstAsync(Node.Life);
        await Notices.TellWithClose(IdleEventTexts.Format("lap_start_popup_title", lap),
            IdleEventTexts.Format("lap_start_popup_description", lap)).OnClose.FirstAsync(Node.Life);
    }

    /// <summary>Shows the effect in front of the footer, so that players who still tap from the story before don't hit its tabs.</summary>
    public Task ShowCourseEffectAsync(IdleCourseEffectDto effect) => InFrontOfHeader.ShowAsync(_uiCamera, () =>
    {
        var isNormal = Ride.CourseType == IdleContentKind.Normal;
        var view = isNormal ? _normalChapterStartClearAnimeObject : _limitedChapterStartClearAnimeObject;
        return view.ShowAsync(effect, Node.Life);
    });

    public async Task ShowLimitedCourseOpenAsync(string courier)
    {
        _limitedCourseNoti.Active = true;
        if (Ride.IsDriving)
        {
            // Wait until the button that the message is about is visible. The player may
            // tap it before the message appears, so also wait until no popup is open.
            await Wait.Until(() => _isShown, Node.Life);
            await Wait.Seconds(1.5f, Node.Life);
            await FreeScreen.WaitAsync(Node.Life);
        }
        await Notices.Tell(IdleEventTexts.GetText("unlock_limited_course_popup_title"),
            IdleEventTexts.Format("unlock_limited_course_popup_description", courier)).OnClose.FirstAsync(Node.Life);
    }

    public Task ShowLimitedCourseClearAsync() =>
        Notices.TellWithClose(IdleEventTexts.GetText("limited_course_clear_popup_title"), IdleEventTexts.GetText("limited_course_clear_popup_description"),
            IdleEventTexts.GetText("limited_course_clear_popup_button_label")).OnClose.FirstAsync(Node.Life);

    public async Task OfferPoolPointsAsync(int points, int adRewardPoints, float adRewardRate)
    {
        if (!await AppServices.PopupProvider.Provide<DPGetPopup>().AskAsync(points, adRewardRate, isReceived: false)) return;
        Publish(new IdlePoolPointCollectAction(adRewardPoints));
        await AppServices.PopupProvider.Provide<DPGetPopup>().AskAsync(points + adRewardPoints, 0, isReceived: true);
    }
}
