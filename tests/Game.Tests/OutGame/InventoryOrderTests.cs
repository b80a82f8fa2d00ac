using Ostra.OutGame.UI;
using Ostra.Stores;

namespace Ostra.Tests.OutGame;

public sealed class InventoryOrderTests
{
    static readonly CharacterListConditional Everybody = new(SortOrder.DeAscending, CharacterSortType.Level, [], [], [], [], [], [], false);

    /// <summary>Three of one level in between: equals keep the order in which they came.</summary>
    static readonly CharacterInventoryItemDto[] Crew =
    [
        Courier(1, PieceColor.Red, stars: 3, level: 8, power: 900, "Tamsin", "Your crew"),
        Courier(2, PieceColor.Blue, 1, 20, 100, "Oskar", "Your crew", canAwaken: true),
        Courier(3, PieceColor.Blue, 2, 20, 300, "Mako", "Harbour"),
        Courier(4, PieceColor.Green, 2, 20, 200, "Bram", "Night market"),
        Courier(5, PieceColor.Red, 4, 44, 50, "Dag", "Harbour"),
    ];

    static CharacterInventoryItemDto Courier(
        int id, PieceColor color, int stars, int level, int power, string name, string series, bool canAwaken = false) => new()
        {
            Thumbnail = new() { ItemType = ItemType.Character, ItemId = id, Growth = new() { PieceColor = color, Level = level, Rarity = stars } },
            Power = new(power, new Dictionary<int, int>()), AcquiredAt = new(2026, 1, 10 - id),
            Tags = new CharacterCategoryTags(name, AppConstants.UnsetText, series), CanAwakenFurther = canAwaken,
        };

    public static TheoryData<string, CharacterListConditional, int[]> Wishes => new()
    {
        { "highest level first", Everybody, [5, 2, 3, 4, 1] },
        { "lowest level first", Everybody with { OrderType = SortOrder.Ascending }, [1, 2, 3, 4, 5] },
        { "strongest first", Everybody with { SortType = CharacterSortType.Power }, [1, 3, 4, 2, 5] },
        { "newest first", Everybody with { SortType = CharacterSortType.Acquisition }, [1, 2, 3, 4, 5] },
        { "most stars first", Everybody with { SortType = CharacterSortType.Reality }, [5, 1, 3, 4, 2] },
        { "one of several colours", Everybody with { Attributes = [PieceColor.Red, PieceColor.Green] }, [5, 4, 1] },
        { "filters add up", Everybody with { Attributes = [PieceColor.Red], Rarities = [Rarity.Star3] }, [1] },
        { "by name and series", Everybody with { SelectedNameTags = ["Mako", "Tamsin"], SelectedSeriesTags = ["Harbour"] }, [3] },
        { "who can awaken", Everybody with { HasAwakening = true }, [2] },
    };

    [Theory]
    [MemberData(nameof(Wishes))]
    public void A_list_shows_who_passes_the_filters_in_the_wished_order(string wish, CharacterListConditional wanted, int[] expected) =>
        Assert.True(expected.SequenceEqual(wanted.Apply(Crew).Select(item => item.Thumbnail.ItemId)), wish);

    [Fact]
    public void Keepsakes_can_be_filtered_by_stars_and_by_what_they_help_with()
    {
        SupportCardSortConditional all = new(SortOrder.Ascending, SupportCardSortKey.Level, [], [], []);
        CharacterInventoryItemDto[] keepsakes = [Keepsake(1, 3, "Stamina"), Keepsake(2, 4, "Score"), Keepsake(3, 4, "Stamina")];
        Assert.Equal([1, 3], IdsOf(all with { TagFilter = ["Stamina"] }));
        Assert.Equal([3], IdsOf(all with { TagFilter = ["Stamina"], RarityFilter = [(SupportCardRarity)4] }));

        IEnumerable<int> IdsOf(SupportCardSortConditional wanted) => wanted.Apply(keepsakes).Select(item => item.Thumbnail.ItemId);
        static CharacterInventoryItemDto Keepsake(int id, int stars, string helps) => new()
        {
            Thumbnail = new() { ItemType = ItemType.SupportCard, ItemId = id, Growth = new() { Level = id, Rarity = stars } },
            Tags = new SupportCardCategoryTags(helps),
        };
    }

    [Fact]
    public void The_list_for_a_stage_with_conditions_shows_only_couriers_that_meet_them()
    {
        LimitDetailEntity[] limits =
        [
            new() { LimitType = (int)StageLimitType.LimitRarity, Value = 1 },
            new() { LimitType = (int)StageLimitType.LimitRarityRange, Value = 2 },
            new() { LimitType = (int)StageLimitType.LimitPieceColor, Value = (int)PieceColor.Blue },
            new() { LimitType = (int)StageLimitType.LimitCount, Value = 3 },
        ];
        Assert.Equal([2, 3], Everybody.For(limits).Apply(Crew).Select(item => item.Thumbnail.ItemId));
    }
}
