/*
 * Loads the pictures and templates of gachas, festivals, the shop, passes, lotteries and scratch
 * cards. Most methods only fit a name or number into a fixed path. Two do more: the guaranteed
 * pickup's thumbnail is found by following rows through the gacha tables, and the lottery's digits
 * are picked out of a sheet and sorted. Padding differs between kinds of assets, so the format of
 * each number has to match its files.
 */
using System.Globalization;

namespace Ostra;

partial class ResourceLoader
{
    /// <summary>
    /// NumberSprite is both the filter for sprite names and the length that is cut off before the
    /// number is read.
    /// </summary>
    const string LotterySheet = "Sprite/OutGame/Lottery/Lottery", NumberSprite = "img_number_";

    // Gacha

    public static Template? LoadGachaTemplate(string name) => LoadTemplateForScene("Prefab/" + name);
    /// <summary>
    /// Background, character and logo of one banner share a folder and a base name and differ only
    /// in the ending.
    /// </summary>
    public static Sprite? LoadGachaBannerBackground(string folder, string name) => LoadSpriteInFolder(folder, name + "_bg");
    public static Sprite? LoadGachaBannerCharacter(string folder, string name) => LoadSpriteInFolder(folder, name + "_chara");
    public static Sprite? LoadGachaBannerLogo(string folder, string name, bool paid = false) =>
        LoadSpriteInFolder(folder, name + (paid ? "_logo_paid" : "_logo"));
    public static Sprite? LoadGachaPickupText(string name) => LoadForScene("Sprite/OutGame/Banner/Gacha/Common/PickupText/" + name);
    /// <summary>
    /// A price before discount below 1 means that there is no discount to show: 0 gives the
    /// ordinary button, 300 the discount button.
    /// </summary>
    public static Template? LoadGachaPlayButtonTemplate(IGachaDetailEntity detail) =>
        LoadTemplateForScene(detail.BeforeDiscountItemVal < 1 ? "Prefab/OutGame/GachaTop/GachaPlayButton" : "Prefab/OutGame/GachaTop/GachaPlayButtonDiscount");
    public static Template? LoadGachaHistoryCellTemplate() => LoadPopupTemplate("GachaHistoryCell");

    /// <summary>The picture of what a gacha's guaranteed pickup gives. Null if it has none, or if there are several possibilities.</summary>
    public static Sprite? LoadGachaPickupGuaranteedThumbnail(int gachaId)
    {
        var gacha = DataContainers.Instance.Gacha;
        // An unknown gacha doesn't stop here; the search goes on with an empty type.
        var type = gacha.GachaBaseList?.Find(row => row.GachaId == gachaId)?.GachaType ?? "";
        // The chain runs from this detail entry through its FixGroupId to a group, and from the
        // group's PtnTypeId to the possible rewards.
        var guaranteed = GachaAPI.FindDetailEntryByCostType(gachaId, ItemType.ImmediateGachaDefinitePickup, type);
        if (guaranteed is null) return null;
        if (gacha.FixTableList?.Find(row => row.FixGroupId == guaranteed.FixGroupId) is not { } group) return null;
        // Two rows are enough to tell one possibility from several, so Take(2) ends the search
        // early. The list pattern accepts exactly one row; none or two give null.
        if (gacha.PatternList.OrEmpty().Where(row => row.PtnTypeId == group.PtnTypeId).Take(2).ToArray() is not [var reward]) return null;
        // ItemId is a courier's id or a card's id depending on the type, so the type has to be
        // checked first. Other types have no picture here.
        return (ItemType)reward.ItemType switch
        {
            ItemType.Character => LoadCharacterThumb128(reward.ItemId),
            ItemType.SupportCard => LoadSupportCardThumbSprite(reward.ItemId),
            _ => null,
        };
    }

    // The gacha of festivals

    public static Sprite? LoadFesGachaButton(int fes) => LoadForScene($"{Fes(fes)}btn_fes_{fes:D4}");
    public static Sprite? LoadFesGachaCharacter(int fes) => LoadForScene($"{Fes(fes)}bnr_g_fes_{fes:D4}_chara");
    public static Sprite? LoadFesGachaCharacterBack(int fes) => LoadForScene($"{Fes(fes)}bnr_g_fes_{fes:D4}_chara_bk");
    public static Sprite? LoadFesGachaName(int fes) => LoadForScene($"{Fes(fes)}bnr_g_fes_{fes:D4}_name");
    /// <summary>
    /// Lies with the exchange pictures and not in the festival's own folder, so it doesn't use Fes.
    /// </summary>
    public static Sprite? LoadFesExchangeBanner(int fes) => LoadForScene($"Sprite/OutGame/LimitedExchange/Fes/bnr_fes_{fes:D4}_exchange");
    public static Template? LoadFesGachaPlayButtonTemplate(bool discount) =>
        LoadTemplateForScene(discount ? "Prefab/OutGame/FesGacha/FesGachaPlayButtonDiscount" : "Prefab/OutGame/FesGacha/FesGachaPlayButton");

    /// <summary>
    /// Ends in a slash, ready for a file name that repeats the number: festival 12 has its button
    /// at fes_0012/btn_fes_0012 below the gacha banners.
    /// </summary>
    static string Fes(int fes) => $"Sprite/OutGame/Banner/Gacha/fes/fes_{fes:D4}/";

    // Shop, bank, passes

    public static Template? LoadShopPackHistoryCellTemplate() => LoadPopupTemplate("ShopIapPackHistoryCell");
    public static Sprite? LoadBankMainVisual(int number) => LoadFromSheet("Sprite/OutGame/Bank/Bank", $"img_bank_mainvisual_{number}");
    public static Sprite? LoadBankDiaImage(int number) => LoadFromSheet("Sprite/OutGame/Bank/Bank", $"img_dia_{number}");
    /// <summary>
    /// Pass numbers are padded to three digits, so pass 4 asks for bnr_player_pass_004_pass.
    /// </summary>
    public static Sprite? LoadPlayerPassBanner(int pass) => LoadForGame($"Sprite/OutGame/Banner/PlayerPass/bnr_player_pass_{pass:D3}_pass");
    public static Sprite? LoadClearPassBanner(int pass) =>
        LoadForGame($"Sprite/OutGame/Banner/GamePass/ClearPass/bnr_clear_pass_{pass:D3}_pass");
    public static Sprite? LoadClearPassCellBackground(int pass) =>
        LoadForScene($"Sprite/OutGame/Banner/GamePass/ClearPass/clear_pass_cell_{pass:D3}_bg");
    public static Sprite? LoadVipPassSprite(string name) => LoadForScene("Sprite/OutGame/VipPass/" + name);
    public static Sprite? LoadAppPaySprite(string name) => LoadForScene("Sprite/OutGame/AppPay/" + name);

    // Lottery and scratch cards

    /// <param name="grade">1 for the first prize.</param>
    public static Sprite? LoadLotteryGradeIcon(int grade) => LoadForScene($"Sprite/OutGame/LotteryGradeIcon/lottery_grade_icon_{grade}");
    public static Sprite? LoadLotteryLogo(int lottery) => LoadForScene($"Sprite/OutGame/Banner/Lottery/bnr_lottery_{lottery:D3}_logo");
    public static Sprite? LoadLotteryBanner(int lottery) => LoadForScene($"Sprite/OutGame/Banner/Lottery/bnr_lottery_{lottery:D3}");

    /// <summary>All number sprites of the sheet, in numerical order.</summary>
    public static IReadOnlyList<Sprite> LoadLotteryNumberSprites()
    {
        // Keeps the number beside its sprite, because sorting by name would put img_number_10
        // before img_number_2.
        var numbered = new List<(int Number, Sprite Sprite)>();
        foreach (var sprite in LoadSheetForScene(LotterySheet))
        {
            // The sheet also serves other lottery pictures, so names without the prefix are passed
            // over. The ordinal comparison keeps the device's language out of it.
            if (!sprite.Name.StartsWith(NumberSprite, StringComparison.Ordinal)) continue;
            // A name whose remainder isn't a whole number is left out instead of raising an
            // exception: img_number_7 is kept as 7, while img_number_bg would be dropped.
            if (int.TryParse(sprite.Name.AsSpan(NumberSprite.Length), CultureInfo.InvariantCulture, out var number)) numbered.Add((number, sprite));
        }
        // The position in the result equals the number only if the sheet has every number from 0
        // on; a gap moves the later sprites forward.
        return [.. numbered.OrderBy(entry => entry.Number).Select(entry => entry.Sprite)];
    }

    public static Sprite? LoadScratchLotteryBanner(string name) => LoadForScene("Sprite/OutGame/Banner/ScratchLottery/" + name);
    public static Sprite? LoadScratchLotteryItem(string name) => LoadForScene("Sprite/OutGame/Banner/ScratchLottery/Item/" + name);
    /// <param name="grade">"a" to "h", or "lose".</param>
    public static Sprite? LoadScratchLotteryGrade(string grade) =>
        Array.Find(LoadSheetForScene("Sprite/OutGame/ScratchLottery/ScratchLottery"), sprite => sprite.Name == "scratch_rottery_" + grade);
}
