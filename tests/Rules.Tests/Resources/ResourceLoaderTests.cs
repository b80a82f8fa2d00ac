/*
 * Checks the keys and paths that ResourceLoader builds from ids, tables and the player's choices.
 * No resource is loaded: AskedPaths takes the place of the provider and records the requests, and
 * Asks compares them with the expected path. The constructor prepares two couriers and a costume
 * in the tables, and single tests add player records or gacha rows to change the outcome. Texts
 * without a request, such as keys, are compared directly.
 */
using Ostra.InGame;

namespace Ostra.Resources;

public sealed class ResourceLoaderTests : RulesTest
{
    const int Single = 1, Pair = 2, Costume = 50;
    readonly AskedPaths _asked;

    public ResourceLoaderTests()
    {
        // Creating the object is enough to register it as the provider, so this precedes any load.
        _asked = new();
        Master.Outgame.CharacterList =
        [
            new() { UniqId = Single, CharacterId = 12, SkinId = 3, Rarity = 3 },
            new() { UniqId = Pair, CharacterId = 12, CharacterId1 = 2, SkinId = 3, Rarity = 2 },
        ];
        // The costume belongs to the single courier and has skin 2, which gives the ending "_a2"
        // below.
        Master.Outgame.AnotherCostumeList = [new() { AnotherCostumeUniqId = Costume, CharacterUniqId = Single, AnotherCostumeSkinId = 2 }];
    }

    /// <summary>
    /// An empty path states that the load must request nothing.
    /// </summary>
    void Asks(string path, Action load) => Assert.Equal(path, _asked.Of(load));

    [Fact]
    public void The_pictures_of_a_courier_show_the_current_costume_and_rarity()
    {
        // Numbers are padded to three digits: character 12, a second character 2 if there is one,
        // then skin 3. The rarity is added only by the method that takes it.
        Assert.Equal(("ch_012_003", "ch_012_002_003", "ch_012_002_003_r4"),
            (ResourceLoader.GetCharacterKey(Single), ResourceLoader.GetCharacterKey(Pair), ResourceLoader.GetCharacterRarityKey(Pair, 4)));
        // The costume is in the tables, but the player doesn't have it yet, so the key stays
        // plain.
        Assert.Equal("ch_012_003", ResourceLoader.GetCharacterLookKey(Single, true));
        Asks("Sprite/Chara/Thumb_128/ch_012_003_thumb_128", () => ResourceLoader.LoadCharacterCostumeThumb128(Single));

        Player.PlayerAnotherCostumeList = [new() { AnotherCostumeUniqId = Costume, IsEquip = true }];
        Assert.Equal("ch_012_003_a2", ResourceLoader.GetCharacterLookKey(Single, true));
        Asks("Sprite/Chara/Thumb_128/ch_012_003_a2_thumb_128", () => ResourceLoader.LoadCharacterCostumeThumb128(Single));
        Asks("Prefab/Chara/SD/ch_012_003_a2_sd", () => ResourceLoader.LoadSdCostumeTemplate(Single));

        // The awakened courier is shown with "r4", one above its table rarity of 3, and this look
        // replaces the costume that is still equipped.
        Player.PlayerCharacterInventoryList = [new() { UniqId = Single, AwakeningStatus = 1, SettingCostumeType = 1, SettingVoiceType = 1 }];
        Assert.Equal("ch_012_003_r4", ResourceLoader.GetCharacterLookKey(Single, true));
        // With false, neither the awakened look nor the equipped costume enters the key.
        Assert.Equal("ch_012_003", ResourceLoader.GetCharacterLookKey(Single, false));
        // The folder keeps the plain key and only the file name has the rarity.
        Asks("Sprite/Chara/CutIn/ch_012_003_CutIn/ch_012_003_r4_skill_text", () => ResourceLoader.LoadCutInSkillText(Single));
        Assert.Equal("Audio/Voice/Skill/ch_012_003_r4_skill", ResourceLoader.GetSkillVoicePath(Single));
        // Naming the default voice overrides the player's setting, so "r4" is missing; skill 2
        // adds its number at the end.
        Assert.Equal("Audio/Voice/Skill/ch_012_003_skill_2", ResourceLoader.GetSkillVoicePath(Single, 2, SettingVoiceType.Default));
    }

    /// <summary>
    /// Only some icons depend on the id: the collecting item uses 7 as "007", while the 9 of the
    /// coin and the 1 of the voice leave no trace. Sizes become numbers, for example L to "03" and
    /// XL to "04" here.
    /// </summary>
    [Theory]
    [InlineData(ItemType.Coin, 9, "item_dia_thumb")]
    [InlineData(ItemType.CollectingItem, 7, "item_collecting_007_thumb")]
    [InlineData(ItemType.SkillVoice, 1, "item_voice_thumb")]
    [InlineData(ItemType.CharacterSkillExpUpPurpleL, 0, "item_skillbook_03_purple_thumb")]
    [InlineData(ItemType.CharacterExpUpXL, 0, "item_yakisoba_04_thumb")]
    [InlineData(ItemType.TrainingBoost, 0, "item_nurture_boost_thumb")]
    public void Every_item_has_its_icon(ItemType type, int id, string name) =>
        Asks("Sprite/Item/Thumb_256/" + name, () => ResourceLoader.LoadItemThumbSprite(type, id));

    [Fact]
    public void The_thumbnail_of_a_piece_shows_what_lies_on_top_of_it()
    {
        Asks("Sprite/Piece/Thumb_128/piece_none_thumb", () => ResourceLoader.LoadPieceThumbSprite(new(PieceColor.None, PieceType.Normal)));
        Asks("Sprite/Piece/Thumb_128/piece_special_kick_red_02_thumb",
            () => ResourceLoader.LoadPieceThumbSprite(new(PieceColor.Red, PieceType.KickHorizontal)));
        // A gimmick hides the piece, so colour and type no longer matter. A status in turn hides
        // the gimmick, as the next case shows.
        Asks("Sprite/InGame/Piece/Gimmick/piece_gimmick_paint",
            () => ResourceLoader.LoadPieceThumbSprite(new(PieceColor.Red, PieceType.Punch), GimmickType.Paint));
        Asks("Sprite/InGame/Piece/Status/piece_status_chain",
            () => ResourceLoader.LoadPieceThumbSprite(new(PieceColor.Red, PieceType.Punch), GimmickType.Paint, PieceStatusType.Chain));
    }

    [Fact]
    public void Events_and_maps_have_their_folders()
    {
        Asks("Sprite/OutGame/Banner/Event/ev_i_012/bnr_ev_i_012_pass", () => ResourceLoader.LoadEventPassBanner(EventKind.Idle, 12));
        // An event of no kind has no folder, so no path may be requested, even with a valid
        // looking id.
        Asks("", () => ResourceLoader.LoadEventBanner(EventKind.None, 7));
        Asks("Sprite/InGame/Bg/IdleBg/idle_bg_20051_03", () => ResourceLoader.LoadIdleBackgroundSprite(5, IdleContentKind.Normal, 3));
        Asks("Sprite/OutGame/Title/img_title_bg_001", () => ResourceLoader.LoadTitleBackground(CountryType.Re));
        Asks("Sprite/OutGame/MapEffect/HawaiiClear", () => ResourceLoader.LoadCountryFlag(CountryType.Hawaii));
        // Japan has no picture of this sort, and the loader throws instead of asking for a path.
        // Asks can't be used because it expects the load to return.
        Assert.Throws<NotImplementedException>(() => ResourceLoader.LoadCountryFlag(CountryType.Japan));
        Asks("Sprite/InGame/Bg/EnemyBg/enemy_bg_10010", () => ResourceLoader.LoadEnemyBackgroundSprite(new(StageType.Special, 99)));
        // The id is used twice: the folder gets it as "007", and the template formats it into the
        // file name.
        Asks("Sprite/OutGame/Collecting/collecting_007/img_collecting_logo_007", () => ResourceLoader.LoadCollectingSprite("img_collecting_logo_{0:D3}", 7));
        // Two settings classes with the same ending get differently formed folders:
        // "PopupSettings" drops the word "View", while "ResultViewSettings" keeps it. Existing
        // assets depend on both forms.
        Assert.Equal("ViewSettings/CharaDetailPopupSettings/ch_1", ResourceLoader.ViewSettingPath<CharaDetailPopupViewSetting>("ch_1"));
        Assert.Equal("ViewSettings/GachaResultViewSettings/ch_1", ResourceLoader.ViewSettingPath<GachaResultViewSetting>("ch_1"));
    }

    [Fact]
    public void A_guaranteed_pickup_is_shown_when_there_is_just_one()
    {
        Master.Gacha.GachaBaseList = [new() { GachaId = 5, GachaType = "Normal" }];
        Asks("", () => ResourceLoader.LoadGachaPickupGuaranteedThumbnail(5));
        // The pickup is found through a chain: the detail that costs this ticket leads to fix
        // group 7, that to pattern 8, and that to the courier.
        Master.Gacha.GachaDetailList = [new() { GachaId = 5, CostItemType = (int)ItemType.ImmediateGachaDefinitePickup, FixGroupId = 7 }];
        Master.Gacha.FixTableList = [new() { FixGroupId = 7, PtnTypeId = 8 }];
        Master.Gacha.PatternList = [new() { PtnTypeId = 8, ItemType = (int)ItemType.Character, ItemId = Single }];
        Asks("Sprite/Chara/Thumb_128/ch_012_003_thumb_128", () => ResourceLoader.LoadGachaPickupGuaranteedThumbnail(5));
        // With two couriers in the pattern, neither can be shown as the guaranteed one. The loader
        // must read the table again to notice the added row.
        Master.Gacha.PatternList.Add(new() { PtnTypeId = 8, ItemType = (int)ItemType.Character, ItemId = Pair });
        Asks("", () => ResourceLoader.LoadGachaPickupGuaranteedThumbnail(5));
    }

    /// <summary>
    /// Nested in the test, so ResourceLoader can't refer to it directly. Its name matters: the
    /// expected folder is formed from it.
    /// </summary>
    sealed class CharaDetailPopupViewSetting : BaseViewSetting;
}
