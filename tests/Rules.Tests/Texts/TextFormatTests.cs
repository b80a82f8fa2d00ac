using System.Text.RegularExpressions;
using Ostra.InGame.Define.Parameter;
using Packer;

namespace Ostra.Texts;

public sealed class TextFormatTests : RulesTest
{
    [Theory]
    [InlineData("かなだ", 4, "かな...")]
    [InlineData("かなだ", 6, "かなだ")]
    [InlineData("かなだ", 1, "...")]
    [InlineData("Ann", 3, "Ann")]
    public void Long_names_are_cut_to_fit_their_width(string text, int width, string label) => Assert.Equal(label, TextFormat.FitToWidth(text, width, 2, 1));

    [Theory]
    [InlineData("보석(으)로 살까요?", "보석으로 살까요?")]
    [InlineData("불(으)로, 구역 7(으)로, 구역 3(으)로", "불로, 구역 7로, 구역 3으로")]
    [InlineData("보유한 코인와(과), 오스트라와(과)", "보유한 코인과, 오스트라와")]
    [InlineData("주노 헤일(이)가 스태미나을(를) 써요", "주노 헤일이 스태미나를 써요")]
    [InlineData("12 MB을(를)", "12 MB을(를)")]
    public void Korean_endings_fit_the_word_before_them(string both, string one) => Assert.Equal(one, KoreanParticles.ChooseForms(both));

    [Theory]
    [InlineData("霓虹清除\n左右各兩列", "霓虹清除左右各兩列")]
    [InlineData("全隊分數 +15%\n持續 3 回合", "全隊分數 +15% 持續 3 回合")]
    [InlineData("拖住兩個敵人\n2 回合", "拖住兩個敵人 2 回合")]
    [InlineData("적 하나를\n3턴 동안", "적 하나를 3턴 동안")]
    public void Short_lines_become_one(string lines, string one) => Assert.Equal(one, lines.JoinLines());

    /// <summary>Otherwise, a line could begin with a punctuation mark.</summary>
    [Fact]
    public void French_punctuation_is_set_with_no_break_spaces()
    {
        string[] texts =
        [
            Path.Combine(Checkout.Content, "texts/fr.tsv"),
            .. Directory.GetFiles(Path.Combine(Checkout.Content, "master"), "*_fr.json", SearchOption.AllDirectories),
            .. Directory.GetFiles(Path.Combine(Checkout.Folder!, "src/Toolkit/pages/fr")),
            Path.Combine(Checkout.Folder!, "src/LocalBackend/OfferWall/offers.tsv"),
        ];
        Assert.Equal([], texts.SelectMany(File.ReadLines).Where(line => Regex.IsMatch(line, " [!?:;%»]|« ")));
    }

    [Fact]
    public void Lists_and_enums_in_the_master_data_are_parsed()
    {
        Assert.Equal([1, 2, 3], TextFormat.ParseIntList("1,2,3"));
        Assert.Throws<FormatException>(() => TextFormat.ParseIntList("1,,3"));
        Assert.Equal((FurnitureSize.Medium, FurnitureSize.Non), (EnumConvert.ToSizeClass("Medium"), EnumConvert.ToSizeClass("Huge")));
        Assert.Equal((GachaType.Fes, GachaType.None), (GameEnumHelpers.ParseGachaKind("Fes"), GameEnumHelpers.ParseGachaKind("fes_x")));
    }

    [Theory]
    [InlineData(25, 25)]
    [InlineData(4000141, 8)]
    [InlineData(4000101, 40)]
    [InlineData(48, 0)]
    [InlineData(-3, 0)]
    public void Areas_have_the_number_of_their_picture(int id, int number) => Assert.Equal(number, Prefectures.PrefectureOfArea(id));

    [Fact]
    public void Names_and_rarities_are_found_for_every_kind_of_reward()
    {
        Master.Outgame.CharacterList = [new() { UniqId = 1, SkinName = "Mira", Rarity = 3 }];
        Master.Outgame.ItemWordList =
        [
            new() { ItemType = 83, Name = "'s charm" }, new() { ItemType = 1500, OptionId = 7, Name = "Shell", UnitName = "pc" },
            new() { ItemType = 5, Name = "Coin" },
        ];
        Assert.Equal(("Mira", "Mira's charm"),
            (RewardLookup.GetName(ItemType.Character, 1), RewardLookup.GetName(ItemType.CharacterLimitBreakPersonal, 1)));
        Assert.Equal(("Shell", "Coin"), (RewardLookup.GetName(ItemType.CollectingItem, 7), RewardLookup.GetName(ItemType.OstraCoin, 99)));
        Assert.Equal((3, 4, 0),
            (RewardLookup.GetRarity(ItemType.Character, 1), RewardLookup.GetRarity(ItemType.Parts, 403), RewardLookup.GetRarity(ItemType.Coin, 0)));
        Assert.Equal("", RewardLookup.GetName(ItemType.Character, 2));
    }
}
