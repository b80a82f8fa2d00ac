/*
 * Checks that RewardLinkRewriter.Rewrite turns an offerreward link into an https one and escapes
 * the return address inside it, by comparing whole links.
 */
using Ostra.OutGame.Web;

namespace Ostra.Tests.OutGame;

public sealed class RewardLinkTests
{
    /// <summary>
    /// In the first row, the ? and = inside back_to become %3F and %3D, while the separators around
    /// it stay.
    /// </summary>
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
