using Ostra.OutGame.Collecting;
using Ostra.OutGame.SpecialPage;
using Ostra.OutGame.Stage;
using Ostra.UI;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

public sealed class FairPageTests : GameTest
{
    [Fact]
    public void The_loading_screen_stays_until_the_map_is_back_if_the_fair_has_ended()
    {
        Clock.Set("2027-1-20 12:00:00");
        EnterMap();
        SceneNavigator.ChangeScene(new SpecialPageSceneContext());
        WaitUntil("the fair's page is loaded", () => Scenes.Active.Name == SceneNames.OutGameSpecialPage);
        WaitUntil("the map is back", () =>
        {
            Assert.True(LoadingScreen.Instance.IsBetweenScenes);
            return Scenes.Active.Name == SceneNames.OutGameMap;
        });
        WaitUntil("the loading screen has gone", () => !LoadingScreen.Instance.IsShowing);
    }

    [Fact]
    public void Each_sign_of_the_fair_leads_where_it_says()
    {
        EnterMap();
        GoTo(new SpecialPageSceneContext(), SceneNames.OutGameSpecialPage);
        WaitUntil("all buttons are shown", () => Find<SpecialPageMainView>()!.Node.All<SpecialPageButtonView>().Count(sign => sign.Node.IsActive) == 10);
        TapWhenReady(() => Sign("All roads"));
        TapWhenReady(() => Find<SelectMapAreaPopup>()?.CloseButtonInput as Component);
        TapWhenReady(() => Sign("Bottle Post"));
        WaitUntil("the Bottle Post is there", () => Find<CollectingUIView>() is not null && !LoadingScreen.Instance.IsShowing);
        TapWhenReady(() => Find<CommonButton>("_backButton"));
        WaitUntil("the fair is there again", () => Scenes.IsLoaded(SceneNames.OutGameSpecialPage));
        TapWhenReady(() => Sign("A quick chat"));
        TapWhenReady(() => Find<CommonPopup>()?.YesButtonInput as Component);
        WaitUntil("the courier talks", () => Scenes.IsLoaded(SceneNames.OutGameStory));

        static Component? Sign(string title) => Find<SpecialPageMainView>()?.Node.All<SpecialPageButtonView>()
            .FirstOrDefault(sign => Says(sign, title))?.Node.All<CommonButton>().First();
    }
}
