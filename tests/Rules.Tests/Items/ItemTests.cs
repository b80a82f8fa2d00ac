/*
 * Tests the parts of the item rules that need no master data, which is why the class has no
 * RulesTest base. Covered are item keys as text, thumbnail frames and the conversion between coins
 * and experience.
 */
namespace Ostra.Items;

public sealed class ItemTests
{
    /// <summary>
    /// A key is a type with an optional "_" and option. An empty option is written back without the
    /// underscore, and a type may also be given as a number with spaces around it, which is written
    /// back as its name.
    /// </summary>
    [Theory]
    [InlineData("Coin", ItemType.Coin, "", "Coin")]
    [InlineData("Character_1203", ItemType.Character, "1203", "Character_1203")]
    [InlineData("Character_", ItemType.Character, "", "Character")]
    [InlineData(" 1500 _7", ItemType.CollectingItem, "7", "CollectingItem_7")]
    public void Stored_item_keys_are_read_back(string text, ItemType type, string option, string written)
    {
        var key = ItemKey.Parse(text);
        Assert.Equal(new(type, option), key);
        Assert.Equal(written, key.ToString());
    }

    /// <summary>
    /// Names are case-sensitive, and a second underscore is refused. The list with a comma matters
    /// because Enum.Parse would accept it and combine both values.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("coin")]
    [InlineData("Coin,Character")]
    [InlineData("Character_1_2")]
    public void Invalid_item_keys_are_refused(string text) => Assert.Throws<ArgumentException>(() => ItemKey.Parse(text));

    /// <summary>
    /// The scale depends on the type: rarity 5 is outside the range of a character and gives None,
    /// but is Red for parts.
    /// </summary>
    [Theory]
    [InlineData(ItemType.Character, 3, ThumbFrame.Rainbow)]
    [InlineData(ItemType.Character, 5, ThumbFrame.None)]
    [InlineData(ItemType.Parts, 5, ThumbFrame.Red)]
    [InlineData(ItemType.SupportCard, 2, ThumbFrame.Gold)]
    [InlineData(ItemType.GachaTicket, 3, ThumbFrame.Silver)]
    [InlineData(ItemType.TrainingBoost, 1, ThumbFrame.Purple)]
    [InlineData(ItemType.Gasoline, 1, ThumbFrame.None)]
    public void The_frame_of_a_thumbnail_shows_the_rarity(ItemType type, int rarity, ThumbFrame frame) => Assert.Equal(frame, ThumbFrames.Of(type, rarity));

    /// <summary>
    /// The fraction is dropped unless it is very close to the next whole number: 249 / 25 = 9.96
    /// gives 10, but 497 / 50 = 9.94 gives 9.
    /// </summary>
    [Theory]
    [InlineData(249, 25, 10)]
    [InlineData(497, 50, 9)]
    [InlineData(10, 3, 3)]
    public void Coins_become_experience(int coins, float coefficient, int experience) =>
        Assert.Equal(experience, ExpCurrencyConversion.CurrencyToExp(coins, coefficient));

    [Fact]
    public void Experience_becomes_coins_and_half_a_coin_counts_as_one()
    {
        // 5 * 0.5 = 2.5 becomes 3, where the default Math.Round would give the even 2.
        Assert.Equal(3, ExpCurrencyConversion.ExpToCurrency(5, 0.5f));
        // 0.1f is slightly more than 0.1, so rounding up in double precision could turn 25 into
        // 26.
        Assert.Equal(25, ExpCurrencyConversion.ExpToCurrency(250, 0.1f));
    }
}
