using Ostra.OutGame.Hideout;

namespace Ostra.Tests.OutGame;

public sealed class LikeGaugeTests : ContentTest
{
    /// <summary>Five likes give a gift, and there are three gifts a day.</summary>
    [Theory]
    [InlineData(4, 0, "4/5", true)]
    [InlineData(7, 1, "2/5", true)]
    [InlineData(12, 2, "2/5", true)]
    [InlineData(16, 3, "1/5", false)]
    public void The_gauge_begins_again_after_each_gift_until_the_last_one_of_the_day(int likes, int gifts, string text, bool isFilling)
    {
        var popup = Assets.Load<Template>("Prefab/Popup/SocialRecentlyLikedUsersPopup")!.Create<SocialRecentlyLikedUsersPopup>(null);
        var gauge = popup.Node.Below<LikeGaugeView>(inactive: true)!;
        gauge.Show(new(0, new(likes, likes, 5, gifts, 3)));
        Assert.Equal((text, isFilling, !isFilling), (gauge.Node.Find("_gaugeValueView")!.Get<Text>()!.Value,
            gauge.Node.Find("_normalGaugeView")!.Active, gauge.Node.Find("_limitedGaugeView")!.Active));
    }
}
