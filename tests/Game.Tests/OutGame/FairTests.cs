using Ostra.OutGame.Exchange;
using Ostra.OutGame.Passes;
using Ostra.OutGame.UI.Popup;
using Ostra.Stores;
using Ostra.UI;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

/// <summary>What events let the player win and spend.</summary>
public sealed class FairTests : GameTest
{
    static void ComeHome()
    {
        SkipFirstSteps();
        Scenes.Load(SceneNames.OutGameMap);
        WaitForMap();
    }

    static void Touch(Func<Component?> target)
    {
        WaitUntil("it can be tapped", () => target() is not null && !LoadingScreen.Instance.IsShowing);
        Loop.RunFor(1.2f);
        Tap(target()!);
    }

    [Fact]
    public void Apples_buy_what_the_stall_on_the_map_has()
    {
        ComeHome();
        InventoryStore.Instance.Add([new(new(ItemType.ExchangeEventItem, 40, "1"), new(RewardRoute.Compensation, 1))], false);
        Touch(() => Find<CommonButton>("_openButton"));
        Touch(() => Find<CommonButton>("_exchangeButton"));
        Touch(() => Find<ExchangePopup>()?.Node.All<Button>().FirstOrDefault(key => key.Node.Name == "_input" && key.Interactable));
        Touch(() => Find<ExchangeItemBuyConfirmPopup>()?.Node.All<CommonButton>().First(key => key.Node.Name == "_plusButton"));
        Touch(() => Find<ExchangeItemBuyConfirmPopup>()?.YesButtonInput as Component);
        Touch(() => Find<ExchangeItemBuyCompletePopup>()?.CloseButtonInput as Component);
        // Two oil cans of five for fifteen apples each.
        Assert.Equal((10, 10), (InventoryStore.GetCount(ItemType.PartsExpUp), InventoryStore.GetCount(ItemType.ExchangeEventItem, "1")));
        WaitUntil("the stall knows it", () => Find<Text>("_playerPoint")?.Value == "10");
    }

    [Fact]
    public void Cleared_roads_fill_the_pass_of_the_event_and_gems_open_its_premium_track()
    {
        ComeHome();
        Loop.Run(new BackendStore().BuyAsync("fernquill.gems.3", "t", default));
        for (var road = 0; road < 30; road++) EventPassAPI.CountPlay();
        SceneNavigator.ChangeScene(new EventPassSceneContext(SceneNames.OutGameMap));
        WaitUntil("the pass is there", () => Find<EventPassUIView>() is not null);
        Loop.Run(GameApi.Instance.FetchUserInformation());
        Touch(() => Find<CommonButton>("_receiveAllButton"));
        Touch(() => Find<ReceivedItemPopup>()?.CloseButtonInput as Component);
        var (pass, free) = (EventPassStore.BuildTop()!, EventPassAPI.GetRewards().Count(reward => reward.IsReceived));
        Assert.Equal((pass.CurrentLevel, 0), (free, pass.ReceivableCount));

        Touch(() => Find<CommonButton>("_premiumButton"));
        Touch(() => Find<EventPassBuyConfirmPopup>()?.PlayButton);
        Touch(() => Find<CommonButton>("_receiveAllAloneButton"));
        Touch(() => Find<ReceivedItemPopup>()?.CloseButtonInput as Component);
        Assert.Equal(2 * free, EventPassAPI.GetRewards().Count(reward => reward.IsReceived));
        Touch(() => Find<CommonButton>("_backButton"));
        WaitUntil("the player is home again", () => Scenes.IsLoaded(SceneNames.OutGameMap));
    }
}
