/*
 * Builds the real tables from the content folder and runs the game's rules over them. The archive
 * is read once into Tables, and the constructor fills Master from it for each test. The tests then
 * follow the references between rows: from a button to its patterns, from a pack to its product,
 * from a map node to its rewards. A failure here therefore usually points to a row of data and not
 * to a rule.
 */
using Packer;

namespace Ostra;

/// <summary>Checks the game's own master data: everything that can be drawn, bought or played has to exist.</summary>
public sealed class GameTablesTests : RulesTest
{
    /// <summary>
    /// Building and parsing the archive is slow, and xUnit creates a new instance for each test, so
    /// the rows are kept in a static Lazy and shared.
    /// </summary>
    static readonly Lazy<(MasterCategory Category, MasterJsonReader Rows)[]> Tables = new(() =>
    {
        var archive = new MasterArchive(ContentFile.All(Checkout.Content), "en");
        MasterDataRegistrar.RegisterMasterTables(RecordStore.Instance);
        return [.. MasterDataRegistrar.Categories.Select(category => (category, MasterDataUpdater.Read(archive.Build(category.Key))))];
    });

    public GameTablesTests()
    {
        // Each category copies its rows into its own container of Master. This has to happen
        // before a test asks any of the APIs.
        foreach (var (category, rows) in Tables.Value) category.Fill(category.Container(Master), rows);
        Dice.Shared.Seed(1);
    }

    [Fact]
    public void Every_gacha_can_be_drawn_and_shows_its_chances()
    {
        Assert.NotEmpty(GachaAPI.GetOpenGachas());
        // Normal and step-up buttons are separate tables, but share the interface that holds the
        // counts and groups needed for a draw.
        var buttons = GachaAPI.GetGachaDetails().Cast<IGachaDetailEntity>().Concat(GachaAPI.GetStepupDetails());
        Assert.All(buttons.Where(button => (ItemType)button.CostItemType != ItemType.ImmediateGachaDefiniteSelect), button =>
        {
            var patterns = GachaAPI.DrawPatterns(button.NormalCnt, button.NormalGroupId, button.FixCnt, button.FixGroupId);
            // A pattern whose item cannot be given makes the draw come out short, so the count
            // also checks that the drawn items exist.
            Assert.Equal(button.NormalCnt + button.FixCnt, patterns.Count);
        });
        // Fes and StepUp gachas keep their rates elsewhere and are checked by their own calls
        // below.
        Assert.All(GachaAPI.GetGachas().Where(gacha => gacha.GachaType is not ("Fes" or "StepUp")), gacha => Sums(GachaAPI.GetNormalRates(gacha.GachaId)));
        Assert.All(GachaAPI.GetStepupDetails(), button =>
        {
            var gacha = button.GachaId;
            var step = button.GachaStepupCount;
            Sums(GachaAPI.GetStepupNormalRates(gacha, step));
            // Holds in both directions: a step with fix draws must show their chances, and one
            // without must show none.
            Assert.Equal(button.FixCnt > 0, GachaAPI.GetFixRates(gacha, GachaType.StepUp, step).Count > 0);
        });
        Assert.All(FesGachaMasterAPI.GetFesGachaEntities(), fes => Sums(FesGachaMasterAPI.GetNormalRates(fes.GachaId)));
        Assert.All(PartsGachaMasterAPI.GetDetails(), detail => Sums(PartsGachaMasterAPI.GetRates(detail.PartsGachaId, (ItemType)detail.CostItemType)));

        static void Sums(IReadOnlyList<GachaRateRowDto> rates)
        {
            Assert.Equal(100, rates.Sum(rate => rate.Percent), 0.01);
            // An empty text would leave a row on the screen with a chance but no name.
            Assert.DoesNotContain(rates, rate => rate.Text == "");
        }
    }

    [Fact]
    public void Every_offer_of_the_shops_has_its_product_and_its_contents()
    {
        Assert.All(ShopPackMasterAPI.GetRows(), pack =>
        {
            // An IapId of 0 means that the pack has no store product. Any other id must lead to a
            // product with a price.
            Assert.True(pack.IapId == 0 || IapProductAPI.GetProduct(pack.IapId) is { Price: > 0 }, $"pack {pack.ShopPackId}: product {pack.IapId}");
            // Packs without a store product must have contents of their own, since there is no
            // product to describe them.
            Assert.True(pack.IapId != 0 || ShopPackMasterAPI.GetPackDetails(pack.ShopPackId).Count > 0, $"pack {pack.ShopPackId} is empty");
        });
        Assert.All(ShopCoinMasterAPI.GetRows(), coin => Assert.True(IapProductAPI.GetProduct(coin.IapId) is { PaidCoins: > 0 }, $"coins {coin.ShopCoinId}"));
        Assert.All(TradeMasterAPI.GetTrades(), trade => Assert.NotNull(TradeMasterAPI.GetTradeItems(trade.TradeId)));
    }

    [Fact]
    public void Every_stage_of_the_map_exists_and_gives_rewards()
    {
        // Assert.All passes on an empty list, so without this line the test would succeed even if
        // no country were open.
        Assert.NotEmpty(MapMasterAPI.GetOpenCountries());
        // Walks the first five laps of each open country and keeps the nodes of the three kinds
        // that are checked as stages.
        var stages = from country in MapMasterAPI.GetOpenCountries()
                     from lap in Enumerable.Range(1, 5)
                     from node in MapMasterAPI.GetStages(lap, country)
                     where (NodeKind)node.NodeType is NodeKind.Normal or NodeKind.Boss or NodeKind.Secret
                     select node.StageId;
        Assert.All(stages, stage =>
        {
            Assert.NotNull(MapMasterAPI.GetStage(stage));
            // Follows the chain from the map stage to its detail row; a missing map stage fails
            // here as a null reference.
            Assert.NotNull(StageMasterAPI.GetStageDetail(StageMasterAPI.GetMapStage(stage)!.StageDetailId));
            Assert.NotEmpty(StageRewardMasterAPI.GetStageRewards(stage, StageRewardKind.First));
        });
        Assert.All(TrainingStageMasterAPI.GetTrainingStages(), stage => Assert.NotEmpty(StageRewardMasterAPI.DrawTrainingStageRewards(
            stage.TrainingStageDetailId, StageRewardKind.Common, TrainingBoostKind.TrainingBoostAndPlatinumVipPass, 4)));
    }

    [Fact]
    public void Every_mission_has_an_existing_template()
    {
        Assert.NotEmpty(MissionAPI.GetCurrentDailyMissionEntities());
        // Three mission tables share one table of templates. The ids are gathered first, so that a
        // template used by many missions is looked up once.
        int[] templates =
        [
            .. MissionAPI.GetMainMissionEntities().Select(row => row.MissionTemplateId),
            .. MissionAPI.GetDailyMissionEntities().Select(row => row.MissionTemplateId),
            .. MissionAPI.GetLimitedMissionPatternEntities().Select(row => row.MissionTemplateId),
        ];
        Assert.All(templates.Distinct(), id => Assert.NotNull(MissionAPI.GetMissionTemplateEntity(id)));
        // A campaign stores its patterns as a list of ids in text, and at least one of them has to
        // lead to a row.
        Assert.All(MissionAPI.GetAvailableLimitedMissionEntities(),
            campaign => Assert.NotEmpty(MissionAPI.GetLimitedMissionPatternEntities(IdLists.Parse(campaign.PatternIds))));
    }

    [Fact]
    public void A_new_player_can_start_and_every_raid_has_bosses_to_beat()
    {
        // The store has to be open before the player is created, and the player has to exist
        // before the deck and its leader can be read.
        OpenStore();
        PlayerInitializer.Run();
        Assert.Equal(1001, StageAPI.GetFirstLapStages()[0].StageId);
        Assert.NotNull(CharacterAPI.GetLevelStatus(DeckAPI.GetCurrentLeader()!.ChracterSlot));
        Assert.NotEqual("", CharacterAPI.GetDetail(1)!.Skill.Description);
        Assert.NotEqual("", SupportCardAPI.BuildDetail(1)!.EffectText);

        // Raid stages are created for each raid first; GetAll then returns them together, and
        // NotEmpty keeps the check below from passing on nothing.
        foreach (var raid in RaidMasterAPI.GetRaidBases()) RaidStageAPI.InitializeStages(raid.RaidId);
        Assert.NotEmpty(RaidStageAPI.GetAll());
        Assert.All(RaidStageAPI.GetAll(), stage => Assert.True(stage.CurrentEnemyHpBig > 0, $"stage {stage.StageId} has no boss"));
    }
}
