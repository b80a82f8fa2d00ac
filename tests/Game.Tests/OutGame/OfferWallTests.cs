using Ostra.OutGame.UI.Popup;
using Ostra.OutGame.Web;
using Ostra.Stores;
using Ostra.UI;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

public sealed class OfferWallTests : GameTest
{
    [Fact]
    public void A_right_answer_on_the_offer_wall_brings_its_gems_to_the_gift_box_once()
    {
        EnterMap();
        TapWhenReady(() => Find<CommonButton>("_giftBoxButton"));
        TapWhenReady(() => WithText(Find<GiftBoxPopup>(), "Offers"));
        TapWhenReady(() => WithText(Find<OfferWallWebView>(), "The road"));
        TapWhenReady(() => WithText(Find<OfferWallWebView>(), "The soup"));
        WaitUntil("the answer is right", () => WithText(Find<OfferWallWebView>(), "The soup") is null && !LoadingScreen.Instance.IsShowing);
        TapWhenReady(() => Find<OfferWallWebView>()?.CloseButtonInput as Component);
        WaitUntil("the gems lie in the box", () => WithText(Find<GiftBoxPopup>(), "x10") is not null);
        Restart();
        EnterMap();
        Assert.Equal(1, GiftBoxStore.Instance.UnreceivedCount.CurrentValue);

        static Component? WithText(Component? popup, string words) => popup?.Node.All<Text>().FirstOrDefault(text => text.Value == words);
    }

    [Theory]
    [InlineData("offerreward://wall.test/go?id=3&back_to=https://game.test/a?b=c&digest=d1&sp_id=7",
        "https://wall.test/go?id=3&back_to=https%3A%2F%2Fgame.test%2Fa%3Fb%3Dc&digest=d1&sp_id=7")]
    [InlineData("offerreward://wall.test/go?id=3&back_to=a/b&digest=d1&sp_id=7&_kw=two words",
        "https://wall.test/go?id=3&back_to=a%2Fb&digest=d1&sp_id=7&_kw=two+words")]
    [InlineData("offerreward://wall.test/go?id=3&back_to=abc&digest=d1", "https://wall.test/go?id=3&back_to=abc&digest=d1")]
    [InlineData("offerreward://wall.test/go", "https://wall.test/go")]
    public void Links_of_the_offer_wall_are_opened_with_an_escaped_return_address(string link, string opened) =>
        Assert.Equal(opened, RewardLinkRewriter.Rewrite(link));
}
