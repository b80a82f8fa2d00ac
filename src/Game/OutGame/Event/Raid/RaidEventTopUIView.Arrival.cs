using Ostra.InGame.View;
using Ostra.OutGame.Map;
using Ostra.Stores;

namespace Ostra.OutGame.Event;

/// <summary>This part shows what is new, before the player can choose a level.</summary>
partial class RaidEventTopUIView
{
    const string ClearEffect = "RaidEventClear";
    const float ArrowDistance = 15, SecondsUntilLockBreaks = .55f;

    EventLogoAnimation _eventLogoAnime = null!;
    Node _clearEffectViewArea = null!;
    [States("Show")]
    ClipPlayer _unlockAnimation = null!;
    Image _unlockedLevel = null!;

    static TutorialType HowTo =>
        Store.Raid is { IsSplitRanking: true } ? TutorialType.RaidEventSplitRankingHowTo : TutorialType.RaidEventHowTo;

    public async Task ArriveAsync()
    {
        var arrival = Store.FindArrivalStory();
        if (arrival.Timing == IdleStoryTiming.Opening)
        {
            try
            {
                // Otherwise, the header and footer would flash up between the logo and the story.
                await InFrontOfHeader.ShowAsync(_uiCamera, async () =>
                {
                    await _eventLogoAnime.PlayAsync(EventKind.Raid, Store.RaidId, Node.Life);
                    await PlayAsync(arrival);
                });
            }
            finally
            {
                if (this.IsAlive()) _animation.Play("Show");
            }
            Teach();
        }
        else
        {
            _animation.Play("Show");
            TutorialAPI.SetCompleted(TutorialType.RaidEventTutorial, true);
            if (arrival.Timing != IdleStoryTiming.None) await PlayAsync(arrival);
        }
        Store.StageUnlocked.Subscribe(level => Node.Run(() => UnlockAsync(level))).AddTo(this);
        Publish(new CheckRaidStageUnlockAction());
    }

    async Task PlayAsync(RaidArrivalStory arrival)
    {
        if (arrival.StoryPath.Length > 0) await StoryPlayer.PlayOverSceneAsync(arrival.StoryPath, StoryPosition.Middle, Node.Life);
        if (arrival.Timing == IdleStoryTiming.Ending) await InFrontOfHeader.ShowAsync(_uiCamera, CelebrateAsync);
        Publish(new RaidArrivalStoryShownAction(arrival));
    }

    async Task CelebrateAsync()
    {
        var template = LoadEventObject(Own(Edition?.RaidClearEffectPath) ?? ClearEffect);
        if (template?.Create<RaidEventClearEffectView>(_clearEffectViewArea) is not { } effect) return;
        effect.Setup(ResourceLoader.LoadRaidLogo(Store.RaidId));
        await effect.DisplayClearEffect(token: Node.Life);
        effect.Node.Destroy();
    }

    async Task UnlockAsync(int level)
    {
        if (Stages.FirstOrDefault(stage => stage.Stage.Level == level) is not { } stage) return;
        _stageSlideBox.SetForceCanSlide(false);
        try
        {
            await Wait.Seconds(1, Node.Life);
            RaidLevelText.Show(_unlockedLevel, stage.Stage.StageId);
            var unlocking = _unlockAnimation.PlayAsTask("Show" + Own(Edition?.RaidUnlockAnimationKey), Node.Life);
            await Wait.Seconds(SecondsUntilLockBreaks, Node.Life);
            Publish(new RefreshRaidStagesAction());
            await unlocking;
        }
        finally
        {
            _stageSlideBox.SetForceCanSlide(true);
        }
    }

    /// <summary>Explains the event, then leads the player to the first battle with the best teams.</summary>
    void Teach()
    {
        TutorialStore.Instance.TutorialCompleted
            .Where(lesson => lesson == HowTo && !TutorialAPI.IsCompleted(TutorialType.RaidEventTutorial))
            .Take(1).Subscribe(_ => PointAtBattle()).AddTo(this);
        Publish(new ShowHelpPagesAction(HowTo));

        void PointAtBattle() =>
            _tutorialShowView.ShowTutorialArrowPopup(_battleButton.Node, PrepareWithArrow, ArrowDirection.Down, ArrowDistance);
    }

    void PrepareWithArrow()
    {
        if (Prepare(Stages.ElementAtOrDefault(_frontLevel)) is not { } popup) return;
        _tutorialShowView.ShowTutorialArrowPopupDelay(popup.RecommendButton, () =>
        {
            popup.Recommend();
            TutorialAPI.SetCompleted(TutorialType.RaidEventTutorial, true);
        }, ArrowDirection.Down, ArrowDistance);
    }
}
