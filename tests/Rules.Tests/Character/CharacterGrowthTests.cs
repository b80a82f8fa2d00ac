namespace Ostra;

public sealed class CharacterGrowthTests : RulesTest
{
    static PlayableCharacterEntity Courier(int rarity, PieceColor color = PieceColor.Red) => new()
    {
        UniqId = 7, Rarity = rarity, PieceColor = (int)color, InitialPower = 1000,
        BluePowerRatio = 20, GreenPowerRatio = 20, PurplePowerRatio = 20, RedPowerRatio = 20, YellowPowerRatio = 20,
    };

    public CharacterGrowthTests()
    {
        Constants(("limit_break_level_up_max_count", 4));
        Master.Outgame.StatusParameterConfigList =
        [
            new() { Keyword = "chara_over_base_level_coefficient", Value = 1.01f }, new() { Keyword = "chara_under_base_level_coefficient", Value = 0.9f },
            new() { Keyword = "chara_rarity_3_over_limit_break", Value = 50.9f },
        ];
        Master.Outgame.AwakeningCharacterList =
            [new() { UniqId = 7, Rarity = 4, InitialPower = 2000, RedPowerRatio = 100, StartDate = "2026-6-15 12:00:00", EndDate = "0" }];
    }

    [Theory]
    [InlineData(3, 70, 0, 0, 1000)]
    [InlineData(3, 71, 0, 0, 1010)]
    [InlineData(3, 68, 0, 0, 810)]
    [InlineData(3, 70, 4, 0, 1000)]     // the first four only raise the cap
    [InlineData(3, 70, 6, 0, 1100)]
    [InlineData(2, 60, 0, 0, 1000)]
    [InlineData(3, 90, 0, 1, 2000)]     // awakened: other values and another base level
    public void Power_grows_from_the_base_level_of_the_rarity(int rarity, int level, int limitBreaks, int awakening, int power) =>
        Assert.Equal(power, CharacterMasterAPI.GetPower(Courier(rarity), level, limitBreaks, awakening)!.TotalPower);

    [Fact]
    public void The_couriers_own_colour_gets_the_rounding_remainder()
    {
        var courier = Courier(3);
        courier.InitialPower = 101;
        var shares = CharacterMasterAPI.GetPower(courier, 70, 0, 0)!.PowerByColor.OrderBy(share => share.Key);
        Assert.Equal([20, 20, 20, 21, 20], shares.Select(share => share.Value));
    }

    [Fact]
    public void Each_colour_gets_its_own_share_of_the_power_of_couriers_and_keepsakes()
    {
        var courier = Courier(3);
        courier.BluePowerRatio = 5;
        courier.GreenPowerRatio = 10;
        courier.PurplePowerRatio = 20;
        courier.RedPowerRatio = 25;
        courier.YellowPowerRatio = 40;
        courier.InitialPower = 1001;
        var keepsake = new CardEntity
        {
            Rarity = 2, PieceColor = (int)PieceColor.Red, InitialPower = 1001,
            BluePowerRatio = 5, GreenPowerRatio = 10, PurplePowerRatio = 20, RedPowerRatio = 25, YellowPowerRatio = 40,
        };
        Assert.All([CharacterMasterAPI.GetPower(courier, 70, 0, 0)!, SupportCardMasterAPI.GetPower(keepsake, 60, 0)!], power => Assert.Equal(
            [(PieceColor.Blue, 50), (PieceColor.Green, 100), (PieceColor.Purple, 200), (PieceColor.Red, 251), (PieceColor.Yellow, 400)],
            power.PowerByColor.OrderBy(share => share.Key).Select(share => ((PieceColor)share.Key, share.Value))));
    }

    [Fact]
    public void Only_couriers_of_three_stars_awaken_and_only_once()
    {
        Assert.Equal((4, 2), (CharacterMasterAPI.GetAwakenedRarity(3, 1), CharacterMasterAPI.GetAwakenedRarity(2, 0)));
        Assert.Throws<ArgumentException>(() => CharacterMasterAPI.GetAwakenedRarity(2, 1));
        Assert.Throws<ArgumentException>(() => CharacterMasterAPI.GetAwakenedRarity(3, 2));

        var character = new CharacterEntity { UniqId = 7, Rarity = 3, AvailableAwakeningStatus = 1 };
        Assert.True(CharacterMasterAPI.CanAwaken(character, Courier(3), 1));
        NowIs("2026-6-15 11:59:59");
        Assert.False(CharacterMasterAPI.CanAwaken(character, Courier(3), 1));
    }

    [Fact]
    public void Experience_determines_the_level_and_the_thresholds_of_the_gauge()
    {
        Master.Outgame.CharacterExpTableList =
            [.. Enumerable.Range(1, 20).Select(level => new CharacterExpTableEntity { ExpTableId = 3, Level = level, NeedExp = 100 * (level - 1) })];
        var rarity = new CharacterLevelEntity { Rarity = 3, ExpTableId = 3 };
        Assert.Equal([1, 12, 20], new[] { 0, 1199, 99999 }.Select(exp => CharacterMasterAPI.GetLevelOfExp(rarity, exp)));
        Assert.Equal([900, 1000, 1100, 1200], CharacterMasterAPI.GetNeedExpList(rarity, 10, 1150));
    }

    [Fact]
    public void Each_of_the_first_four_limit_breaks_raises_the_level_limit()
    {
        var rarity = new CharacterLevelEntity { LevelLimitDefault = 10, LevelLimit1 = 20, LevelLimit2 = 30, LevelLimit3 = 40, LevelLimit4 = 50 };
        Assert.Equal([10, 20, 30, 40, 50, 50], Enumerable.Range(0, 6).Select(breaks => CharacterMasterAPI.GetLevelLimit(rarity, breaks)));
    }

    [Theory]
    [InlineData("ch_012_034_face2", 12, 0, 34)]
    [InlineData("ch_012_005_034", 12, 5, 34)]
    [InlineData("ch_0x2_034", -1, 0, 34)]
    [InlineData("ch_x_034", -1, -1, -1)]
    public void Asset_names_contain_the_courier_the_partner_and_the_costume(string name, int character, int pair, int skin) =>
        Assert.Equal((character, pair, skin), CharacterMasterAPI.ParseCharacterAssetName(name));

    [Fact]
    public void New_master_data_is_used_at_once()
    {
        Master.Outgame.CharacterList = [new() { UniqId = 1, SkinName = "old" }];
        Assert.Equal("old", CharacterMasterAPI.GetCharacterEntity(1)!.SkinName);
        Master.Outgame.CharacterList.Add(new() { UniqId = 2 });
        Assert.NotNull(CharacterMasterAPI.GetCharacterEntity(2));
        Master.Outgame.CharacterList = [new() { UniqId = 1, SkinName = "new" }];
        Assert.Equal("new", CharacterMasterAPI.GetCharacterEntity(1)!.SkinName);
        Assert.Null(CharacterMasterAPI.GetCharacterEntity(2));
    }
}
