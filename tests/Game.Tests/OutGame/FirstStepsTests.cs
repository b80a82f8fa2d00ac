using Ostra.Stores;
using Ostra.UI;
using Shared.UI;
using ZQ.Lumenfold;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

public sealed class FirstStepsTests : GameTest
{
    [Theory]
    [InlineData(TutorialStep.GachaChara, SceneNames.OutGameGachaTop)]
    [InlineData(TutorialStep.Deck, SceneNames.OutGameCharacterTop)]
    public void After_the_first_roads_the_footer_leads_to_a_crew(TutorialStep step, string scene)
    {
        SkipFirstSteps();
        RecordStore.Instance.Change(StatusAPI.GetStatus(), status => status.TutorialStatus = (int)step);
        SceneNavigator.OpenSubScene(SceneNames.OutGameFooter, new FooterSceneContext(SceneNames.OutGameTutorialMap, "Show"));

        WaitUntil("an arrow points at the tab", () =>
        {
            if (Find<BasePopup>() is TutorialMessagePopup) TapAt(new(320, 700));
            return Find<BasePopup>() is TutorialArrowPopup;
        });
        Loop.RunFor(1);
        Tap(Find<TutorialArrowPopup>()!.Node.Below<CommonButton>()!);
        ReachScene(scene);
    }
}
