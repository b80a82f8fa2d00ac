/*
 * Turns master data about an advertised offer, together with the player's own records, into the
 * ShopAppealModel that popups and icons read. Packs go through Create, which ForVoicePack also
 * uses after looking up the appeal row, and coins go through CreateForCoin. Both start from Common
 * and then override fields with record copies; packs tied to a courier get a last layer from
 * OfCharacter. ShouldAppeal is a separate check that none of these methods call, so a model can be
 * built for an offer whose pause is still running.
 */
namespace Ostra;

/// <param name="priceLabel">Returns the store's text for the price of a product, given the product's id and its price in yen.</param>
public sealed class ShopAppealModelFactory(Func<int, int, string> priceLabel)
{
    /// <summary>
    /// Whether to show an offer that may have been shown before. It is repeated after the pause in its master data, or never
    /// if it has none. Start-dash and monthly offers always pass: ShopPackStore checks their dates.
    /// </summary>
    public static bool ShouldAppeal(PlayerShopAppealRecord record, ShopAppealEntity appeal)
    {
        // Tested before the pause, so an offer with no pause entry is still shown once.
        if (record.AppealedCount == 0) return true;
        if ((MapShopAppealType)appeal.MapShopAppealType is MapShopAppealType.StartDash or MapShopAppealType.Monthly) return true;
        // The pause must be exceeded, not just reached: with a pause of 3600 and a last showing at
        // 10000, the offer stays hidden at 13600 and returns at 13601.
        return ShopAppealMasterAPI.GetAppealEntry(appeal.AppealRemainderId) is { } pause
            && TimeUtility.NowSeconds - LatestTime(record) > pause.AppealRemainderSecond;
    }

    /// <param name="mustBeKnown">Whether to return null if the offer hasn't begun for this player.</param>
    public ShopAppealModel? Create(ShopAppealEntity appeal, bool mustBeKnown)
    {
        var contents = ShopPackMasterAPI.GetPackDetails(appeal.ShopAppealId);
        if (ShopPackMasterAPI.GetPack(appeal.ShopAppealId) is not { } pack || contents.Count == 0) return null;
        var record = ShopAppealAPI.Find(isCoin: false, appeal.ShopAppealId);
        // If the record isn't required, a missing one is passed on as null, and the model then
        // counts as unchecked and never shown.
        if (record is null && mustBeKnown) return null;

        // An IapId of 0 means that the pack has no store product. Its items then come from the
        // pack's detail rows, its price is 0 and its price text is empty.
        var product = pack.IapId == 0 ? null : IapProductAPI.GetProductItems(pack.IapId);
        var items = product ?? [.. contents.Select(row => new ItemAmount((ItemType)row.ItemType, row.Amount, row.OptionId))];
        var price = product is null ? 0 : IapProductAPI.GetPrice(pack.IapId);
        var condition = (ShopAppealCondition)pack.SaleConditionType;
        // A pack without a condition gets 0 here, so it shows no period.
        var end = condition == ShopAppealCondition.None ? 0 : ShopPackMasterAPI.GetSaleEndTime(pack);
        var model = Common(appeal, ShopAppealKind.ShopPackNormal, record) with
        {
            Items = [.. items.Select(item => new ShopAppealItemDto(item.Type, item.Amount, item.OptionId))],
            SaleConditionType = condition,
            // What is sold for money has its own tab.
            ContentLayout = product is null ? ShopCategory.Set : ShopCategory.Pack,
            PackRarity = pack.PackRarity,
            Price = price,
            PriceText = product is null ? "" : priceLabel(pack.IapId, price),
            HasPeriod = end != 0,
            PeriodText = end == 0 ? "0" : TimeUtility.FormatDate(end),
        };
        // OfCharacter reads SaleConditionType from the model, so it must be set by now. Returning
        // here also skips the parts box step, so a courier's pack keeps empty PartsBoxLists even
        // if it contains a box.
        if (condition is ShopAppealCondition.GachaGetChara or ShopAppealCondition.GachaGetSkinVoiceChara)
            return OfCharacter(model, pack) with { LatestAppealTime = mustBeKnown ? model.LatestAppealTime : 0 };

        model = model with { Description = appeal.Description };
        // Only store products are searched, and the first box found supplies the rates. A pack
        // without a product stays ShopPackNormal whatever its detail rows hold.
        if (product?.Find(item => item.Type == ItemType.ImmediatePartsGacha) is not { } box) return model;
        return model with
        {
            Kind = ShopAppealKind.ShopPackPartsBox,
            PartsBoxLists = (PartsGachaMasterAPI.GetRates(box.Id, box.Type), PartsGachaMasterAPI.GetFixRates(box.Id, box.Type)),
        };
    }

    public static ShopAppealModel CreateForCoin(ShopAppealEntity appeal, ShopCoinRow coin) =>
        Common(appeal, ShopAppealKind.ShopCurrency, ShopAppealAPI.Find(isCoin: true, appeal.ShopAppealId)) with
        {
            CurrencyProduct = coin,
            HasPeriod = coin.SaleEndText != ""
        };

    /// <summary>For beginners, only packs with voices of couriers that they have drawn are advertised.</summary>
    public ShopAppealModel? ForVoicePack(VoicePackDTO pack) =>
        ShopAppealMasterAPI.GetAppeal(ShopAppealKind.ShopPackGachaGetSkinVoiceChara, pack.PackId) is { } appeal
            ? Create(appeal, mustBeKnown: StageAPI.IsBeginner) : null;

    static ShopAppealModel Common(ShopAppealEntity appeal, ShopAppealKind kind, PlayerShopAppealRecord? record) =>
        new(kind, appeal.ShopAppealId)
        {
            DisplayOrder = appeal.AppealOrder,
            MapShopAppealType = (MapShopAppealType)appeal.MapShopAppealType,
            TitleTextureName = appeal.AppealTitleTextureName,
            BackGroundCharaId = appeal.BackGroundCharaId,
            CharaColor = Colour(appeal.BackGroundCharaId),
            ShowVoiceName = appeal.AppealShowVoiceName,
            IsShowOfficialLink = appeal.IsShowOfficialLink,
            StoreBannerName = appeal.StoreBannerName,
            IsSale = TimeUtility.IsWithinDefinedPeriod(appeal.SaleStartDate, appeal.SaleEndDate),
            IsCheckedByButton = record is { IsCheckedByButton: true },
            LatestAppealTime = LatestTime(record),
        };

    /// <summary>Adds what an offer shows about the courier that it belongs to.</summary>
    ShopAppealModel OfCharacter(ShopAppealModel model, ShopPackEntity pack)
    {
        // The parameter is a courier's id only under the two conditions that Create checks before
        // calling this.
        var character = pack.SaleConditionParameter;
        return model with
        {
            Kind = model.SaleConditionType == ShopAppealCondition.GachaGetChara ? ShopAppealKind.ShopPackGachaGetChara
                : ShopAppealKind.ShopPackGachaGetSkinVoiceChara,
            TitleTextureName = "",
            Description = LocalizedText.Format("shop-appeal-model-shop-pack-description",
                RewardLookup.GetName(ItemType.Character, character)),
            BackGroundCharaId = character,
            CharaColor = Colour(character),
            OwnsCharacter = CharacterLook.Owned(character) is not null,
            IsSoldOut = IsSoldOut(pack),
        };
    }

    /// <summary>
    /// A held pack counts as sold out whatever its count. Otherwise a limit of 3 is used up at 3
    /// purchases, while a limit of 0 or a missing record never sells out.
    /// </summary>
    static bool IsSoldOut(ShopPackEntity pack)
    {
        if (ShopPackMasterAPI.IsHeld(pack)) return true;
        return ShopPackAPI.Find(pack.ShopPackId) is { } bought && !SaleConditions.HasLeft(pack.MaxBuyableCount, bought.BuyCount);
    }

    static PieceColor Colour(int character) => RewardLookup.GetPieceColour(ItemType.Character, character);

    /// <summary>
    /// Gives 0 for a missing record and for the empty date that a new record holds until MarkShown
    /// fills it in.
    /// </summary>
    static long LatestTime(PlayerShopAppealRecord? record)
    {
        var date = record?.LatestAppealDate;
        return string.IsNullOrEmpty(date) || date == "0" ? 0 : TimeUtility.ParseToSeconds(date);
    }
}
