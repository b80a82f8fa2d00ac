using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Deck;

/// <summary>This part guides the player through the last steps of the tutorial: have the best team chosen, save it, and go to the map.</summary>
partial class DeckUIView
{
    const float SaveArrowDistance = 50;
    const int IntroductionId = 4, FarewellId = 4;

    TutorialShowView _tutorialShowView = null!;

    protected override bool IsGuided => TutorialStore.Instance.IsDeckStep;

    void Guide()
    {
        TutorialStore.Instance.Loaded.Take(1).Where(_ => IsGuided).Subscribe(_ =>
            _tutorialShowView.ShowTutorialMessagePopup(IntroductionId, onCloseAfter: () => Point(_recommendButton, RecommendWithArrow))).AddTo(this);
        _deckSlideBoxAreaView.IsChangeDeck.Where(isChanged => isChanged && IsGuided)
            .Subscribe(_ => Point(_yesButton, Save, SaveArrowDistance)).AddTo(this);

        void RecommendWithArrow()
        {
            var question = AskForRecommendation();
            Point(question.YesButton, () =>
            {
                PlayGuideSe();
                ApplyRecommendation();
                question.Hide();
            });
        }

        void Save()
        {
            PlayGuideSe();
            Node.Run(SaveAsync);
        }
    }

    /// <summary>In the tutorial, points an arrow at the message's button. It uploads the team to the player's profile and goes on with the tutorial.</summary>
    protected override void OnSaved(CommonPopup message)
    {
        if (!IsGuided) return;
        Point(message.YesButton, () =>
        {
            PlayGuideSe();
            Node.Run(() => FinishAsync(message));
        });
    }

    async Task FinishAsync(CommonPopup message)
    {
        try
        {
            await LoadingScreen.Instance.CoverAsync(() => UserProfileActions.UploadProfileDeckAsync(Node.Life));
        }
        catch (Exception unsent) when (unsent is not OperationCanceledException)
        {
            // The team is uploaded with its next change instead.
            Log.Warning($"deck not shared: {unsent.Message}");
        }
        message.Hide();
        EventBus.Instance.Publish(new AdvanceTutorialStepAction());
        _tutorialShowView.ShowTutorialArrowPopup(_backButton.Node, LeaveFirstSteps, ArrowDirection.Up, 0);
        _tutorialShowView.SetActiveModalWindow(false);
        _tutorialShowView.ShowTutorialMessagePopup(FarewellId, onCloseAfter: () => _tutorialShowView.SetActiveModalWindow(true));
    }

    void LeaveFirstSteps()
    {
        PlayAnime("Hide");
        if (TimeUtility.IsAprilFoolsDay && Settings.GetInt(SettingKeys.IsEnableAprilFoolBoot, 0) == 1)
            SceneNavigator.ChangeScene(new TitleSceneContext());
        else SceneNavigator.ChangeScene(new MapSceneContext());
    }

    void Point(CommonButton target, Action tapped, float distance = 0) =>
        _tutorialShowView.ShowTutorialArrowPopupDelay(target.Node, tapped, ArrowDirection.Down, distance);

    static void PlayGuideSe() => AudioMixerOperator.Instance.PlayOneShot(SoundCatalogue.Group.Se.Gacha1, SoundCatalogue.Se.Collect, false);
}
