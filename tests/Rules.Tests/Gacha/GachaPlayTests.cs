/*
 * Plays whole gacha draws against a new record store and checks what is paid, granted and
 * recorded. The tables hold a single pattern, courier 7, so each draw has a known result without a
 * seed. Handlers on the event bus take the place of the payment and collect the actions in _paid.
 * A play names the drawn courier in its spend action, and the courier may reach the inventory and
 * the history only if that action succeeds.
 */
using Shared.Utility;

namespace Ostra;

public sealed class GachaPlayTests : RulesTest
{
    /// <summary>
    /// Holds spends, free spends and acquired coins together, in the order they were raised, so an
    /// empty list means that none of them happened.
    /// </summary>
    readonly List<object> _paid = [];

    public GachaPlayTests()
    {
        RecordStore.Instance.Setup(new GameDatabaseContext());
        // With one limit break allowed, a third copy of a courier of rarity 3 has to turn into
        // 10,000 coins.
        Constants(("tutorial_chara_gacha_id", 1), ("tutorial_card_gacha_id", 2),
            ("character_limit_break_max_count", 1), ("gacha_convert_chara_rarity_3", 10_000));
        Master.Outgame.CharacterList = [new() { UniqId = 7, CharacterId = 7, SkinId = 1, Rarity = 3, SkinName = "" }];
        Master.Outgame.PlayableCharacterList = [new() { UniqId = 7, Rarity = 3 }];
        // Gachas 1 and 12 ended on the same day, but 1 is the tutorial gacha. Gacha 11 has the end
        // date 0, which means no end.
        Master.Gacha.GachaBaseList = [Gacha(1, "2026-1-1 0:00:00"), Gacha(11, "0"), Gacha(12, "2026-1-1 0:00:00")];
        Master.Gacha.GachaDetailList = [Detail(1, 0), Detail(11, 300), Detail(12, 300)];
        Master.Gacha.NormalTableList = [new() { NormalGroupId = 1, PtnTypeId = 1, Weight = 1 }];
        Master.Gacha.PatternList = [new() { PtnId = 1, PtnTypeId = 1, ItemType = (int)ItemType.Character, ItemId = 7, ItemVal = 1, Weight = 1 }];
        EventBus.Instance.RegisterAsync<SpendCurrencyAction>((action, _) => Note(action));
        EventBus.Instance.RegisterAsync<FreeSpendAction>((action, _) => Note(action));
        EventBus.Instance.Register<AcquireOstraCoinAction>(_paid.Add);
    }

    Task Note(object action)
    {
        _paid.Add(action);
        return Task.CompletedTask;
    }

    static GachaBaseEntity Gacha(int id, string end) => new()
    {
        GachaId = id, GachaType = "Normal", StartDate = "0", EndDate = end, VersionAndroid = "", VersionIos = "", CampaignUniqIds = "not a number",
    };

    static GachaDetailEntity Detail(int id, int cost) => new()
    {
        GachaId = id, GachaDetailId = 100 * id, CostItemType = (int)ItemType.AllCoin, CostItemVal = cost, SpendServerValidateId = 77,
        NormalCnt = 1, NormalGroupId = 1, LimitPlayType = "None",
    };

    /// <summary>
    /// Button ids are 100 times the gacha id, as in Detail, so gacha 11 is played with button 1100.
    /// </summary>
    static Task<GachaDrawResultDto> Play(int gacha) => GachaAPI.PlayGachaAsync(gacha, 100 * gacha, 0, "Normal", 0);

    [Fact]
    public async Task The_first_copy_is_new_the_second_breaks_a_limit_the_third_becomes_coins()
    {
        var results = new List<GachaResultItemDto>();
        // The plays run one after another because each result depends on the copies that the
        // earlier ones left behind.
        for (var i = 0; i < 3; i++) results.Add(Assert.Single((await Play(11)).Items));
        Assert.Equal([AddResult.Unlock, AddResult.LimitBreak, AddResult.OstraCoin], results.Select(result => result.AddResult));
        Assert.Equal([(true, 1), (false, 1), (false, 10_000)], results.Select(result => (result.IsNew, result.RewardVal)));

        // All three spends name courier 7 as the reward, even the third, whose result is coins.
        // The change into coins is not part of the spend.
        Assert.Equal(3, _paid.OfType<SpendCurrencyAction>().Count(action => action is
        {
            ValidateId: 77, SpendItems: [{ Type: ItemType.AllCoin, Amount: 300 }], RewardItems: [{ OptionId: "7" }],
        }));
        // The coins arrive through an action of their own, raised once for the third copy.
        Assert.Equal(10_000, Assert.Single(_paid.OfType<AcquireOstraCoinAction>()).Items[0].Item.Amount);
        Assert.Equal((3, 3), (Player.PlayerGachaHistoryList.Count, GachaHistoryAPI.CountDraws(11, 1100, isDailyCount: true)));
        // Further copies must not add another courier to the hideout.
        Assert.Equal(7, Assert.Single(Player.PlayerHideoutOwnedCharacterList).ResourceId);
    }

    [Fact]
    public async Task The_tutorial_draw_takes_and_gives_nothing_and_works_after_its_gacha_has_ended()
    {
        // The pattern "is var play" matches any value and just gives the awaited result a name, so
        // that both of its parts can be compared. The result reads Unlock although the inventory
        // stays empty.
        Assert.Equal((GachaDrawResult.Success, AddResult.Unlock), (await Play(1)) is var play ? (play.Result, play.Items[0].AddResult) : default);
        Assert.Empty(_paid);
        Assert.Empty(Player.PlayerCharacterInventoryList);
        // Gacha 12 has the same dates as the tutorial gacha but no exemption, so its play is
        // refused.
        Assert.Equal(GachaDrawResult.OutOfTerm, (await Play(12)).Result);
    }

    [Fact]
    public async Task A_draw_that_cannot_be_paid_gives_nothing()
    {
        // The exception stands for a failed payment. It has to reach the caller, and the draw must
        // leave neither a courier nor a history row.
        EventBus.Instance.RegisterAsync<SpendCurrencyAction>((_, _) => throw new InvalidOperationException("no coins"));
        await Assert.ThrowsAsync<InvalidOperationException>(() => Play(11));
        Assert.Empty(Player.PlayerCharacterInventoryList);
        Assert.Empty(Player.PlayerGachaHistoryList);
    }

    [Fact]
    public void A_gacha_is_new_until_its_page_was_seen()
    {
        Assert.True(GachaAPI.HasNewGacha());
        GachaAPI.MarkOpenGachasSeen();
        Assert.False(GachaAPI.HasNewGacha());
        // Only gacha 11 is open, so the ended gachas 1 and 12 get no row when the page is seen.
        Assert.Equal([11], Player.PlayerGachaBaseList.Select(row => row.GachaId));

        // The gacha returns under the same id.
        Master.Gacha.GachaBaseList!.Find(row => row.GachaId == 11)!.StartDate = "2026-6-15 11:00:00";
        // The gacha starts again at 11:00. Measured from 11:30 that start is already past, so it
        // stays seen; measured from the day before it is a return, and it becomes new again.
        GachaAPI.MarkReturnedAsNew(TimeUtility.Parse("2026-6-15 11:30:00"));
        Assert.False(GachaAPI.HasNewGacha());
        GachaAPI.MarkReturnedAsNew(TimeUtility.Parse("2026-6-14 11:30:00"));
        Assert.True(GachaAPI.HasNewGacha());
    }
}
