using Ostra.Stores;

namespace Ostra.OutGame.Gacha;

/// <summary>This part leads new players from their first couriers to their first keepsakes, and back to the map.</summary>
partial class GachaResultUIView
{
    const int GuideMessage = 3, FarewellMessage = 2;

    void FollowTutorial()
    {
        var tutorial = TutorialStore.Instance;
        tutorial.CardGachaRequested.Take(1).Subscribe(gacha =>
        {
            _tutorialShowView.ShowTutorialMessagePopup(GuideMessage, onShowLast: () => PointAt(_replayButton, Draw));

            void Draw() => EventBus.Instance.Publish(new PlayGachaAction(gacha.GachaId, gacha.GachaDetailId));
        }).AddTo(this);
        tutorial.TutorialGachaFinished.Take(1).Subscribe(_ => _tutorialShowView.ShowTutorialMessagePopup(GuideMessage,
            onCloseAfter: () => EventBus.Instance.Publish(new ShowHelpPagesAction(TutorialType.SupportCardSummary)))).AddTo(this);
        tutorial.HelpPagesRequested.Take(1).Subscribe(Explain).AddTo(this);
    }

    void Explain(IReadOnlyList<HelpPage> pages)
    {
        var popup = AppServices.PopupProvider.Provide<TutorialSlidePopup>();
        popup.OnClose.Subscribe(_ => _tutorialShowView.ShowTutorialMessagePopup(FarewellMessage,
            onShowLast: () => PointAt(_closeButton, GoToMap))).AddTo(popup);
        popup.Setup(pages, PopupTexts.Close);

        static void GoToMap() => SceneNavigator.ChangeScene(new MapSceneContext(), SceneNames.OutGameTutorialMap);
    }

    void PointAt(CommonTextButton button, Action onPress)
    {
        button.Node.Active = true;
        _tutorialShowView.ShowTutorialArrowPopupDelay(button.Node, onPress);
    }
}
