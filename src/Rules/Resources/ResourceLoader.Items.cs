/*
 * Finds the pictures of items, tickets and packs, and the plates and frames around them, by
 * building an asset path from a type, id or name and passing it to the loading helpers of this
 * class. LoadItemThumbSprite is the general entrance: it chooses a specialised method by item
 * type, and types without an arm of their own go to LoadGenericItemSprite, which takes the file
 * name from IconName. Numbers and enum names in a path must match the asset names exactly, down to
 * the number of digits, because a wrong path gives null and no error.
 */
using System.Globalization;

namespace Ostra;

partial class ResourceLoader
{
    /// <summary>
    /// Ends with a slash, because the methods append the file name directly.
    /// </summary>
    const string Items = "Sprite/Item/Thumb_256/";

    /// <summary>The icon of anything that can be owned or received.</summary>
    public static Sprite? LoadItemThumbSprite(ItemType type, int id) => type switch
    {
        ItemType.Character => LoadCharacterThumb128(id),
        ItemType.SupportCard => LoadSupportCardThumbSprite(id),
        ItemType.Furniture => LoadFurnitureThumbSprite(id),
        ItemType.CharacterLimitBreakPersonal => LoadOmamoriSprite(id),
        ItemType.GachaTicket => LoadGachaTicketSprite(id),
        ItemType.HideoutBackGround => LoadHideoutBackgroundThumbSprite(id),
        ItemType.PremiumPlayerPass => LoadPlayerPassItemSprite(),
        ItemType.HideoutLocation => LoadHideoutLocationItemSprite(),
        ItemType.AnotherCostume => LoadCostumeItemThumb(id),
        ItemType.Parts => LoadPartsItemSprite(id),
        ItemType.ImmediatePartsGacha => LoadPartsBoxItemSprite(),
        ItemType.TrainingBoost => LoadTrainingBoostItemSprite(),
        ItemType.TradeTicket or ItemType.TradeSupportCardTicket => LoadTradeTicketSprite(id, type),
        _ => LoadGenericItemSprite(type, id),
    };

    /// <summary>
    /// The icon name "voice", for example, leads to "Sprite/Item/Thumb_256/item_voice_thumb".
    /// </summary>
    public static Sprite? LoadGenericItemSprite(ItemType type, int id) => LoadForScene($"{Items}item_{IconName(type, id)}_thumb");

    /// <summary>
    /// The guard applies to both types of the first arm: with a positive id, the icon name is used
    /// as a format string and the id is filled in. With an id of 0 or less, these types reach the
    /// last arm, which returns the name unformatted.
    /// </summary>
    static string IconName(ItemType type, int id) => type switch
    {
        ItemType.CollectingItem or ItemType.ExchangeEventItem when id > 0 =>
            string.Format(CultureInfo.InvariantCulture, ItemIconNames.Get(type), id),
        ItemType.SkillVoice or ItemType.HideoutVoice => "voice",
        _ => ItemIconNames.Get(type),
    };

    /// <summary>
    /// The master data is asked first, so an unknown card gives null without a load. Card 7 leads
    /// to "support_007_thumb".
    /// </summary>
    public static Sprite? LoadSupportCardThumbSprite(int cardId) =>
        SupportCardMasterAPI.GetSupportCardEntity(cardId) is null ? null : LoadForScene($"Sprite/SupportCard/SupportThumb/support_{cardId:D3}_thumb");

    public static Sprite? LoadFurnitureThumbSprite(int furnitureId)
    {
        // The file is named by series and number, not by the furniture id: series 3, number 5
        // leads to "furniture_003_05_thumb".
        var (series, number) = HideoutAPI.GetFurnitureSeries(furnitureId);
        return LoadForScene($"Sprite/HideOut/Furniture_Thumb/furniture_{series:D3}_{number:D2}_thumb");
    }

    public static Sprite? LoadHideoutBackgroundThumbSprite(int backgroundId)
    {
        var (series, number) = HideoutAPI.GetBackgroundSeries(backgroundId);
        return LoadForScene($"Sprite/HideOut/Bg_Thumb/hideout_bg_{series:D3}_{number:D2}_thumb");
    }

    /// <summary>
    /// Id 0 stands for no ticket and skips the lookup. Otherwise the file name comes from the
    /// ticket's ResourceName.
    /// </summary>
    public static Sprite? LoadGachaTicketSprite(int ticketId) => ticketId == 0 ? null
        : LoadTicketSprite(GachaAPI.FindTicketById(ticketId)?.ResourceName ?? "");

    public static Sprite? LoadTicketSprite(string name) => LoadForScene("Sprite/OutGame/Ticket/" + name);

    /// <summary>
    /// A ticket that is not in the master data is drawn with one star.
    /// </summary>
    public static Sprite? LoadTradeTicketSprite(int ticketId, ItemType type) => TradeTicket("chara_trade_ticket_star",
        TradeMasterAPI.GetTicket(ticketId)?.Rarity ?? 1, type);

    /// <summary>The silhouette that stands for a courier or card of the player's choice.</summary>
    public static Sprite? LoadTradeTicketThumbnail(int stars, ItemType type) => TradeTicket("chara_trade_thumb_star", stars, type);

    /// <summary>
    /// With three stars, the name "chara_trade_ticket_star" becomes "chara_trade_ticket_star3" for
    /// a courier and "chara_trade_ticket_star3_support" for a support card. Other types give null.
    /// </summary>
    static Sprite? TradeTicket(string name, int stars, ItemType type) => type switch
    {
        ItemType.TradeTicket => LoadForScene($"Sprite/OutGame/Ticket/Trade/{name}{stars}"),
        ItemType.TradeSupportCardTicket => LoadForScene($"Sprite/OutGame/Ticket/Trade/{name}{stars}_support"),
        _ => null,
    };

    /// <summary>
    /// The cast puts the name of the enum member into the path, so renaming a member of
    /// SkillDeckPartsType would lose its pictures.
    /// </summary>
    public static Sprite? LoadPartsItemSprite(int partsId) => SkillDeckPartMasterAPI.GetParts(partsId) is { } parts
        ? LoadForScene($"{Items}item_skilldeck_p_{(SkillDeckPartsType)parts.PartsType}_{parts.Rarity:D2}_thumb") : null;

    public static Sprite? LoadPartsBoxItemSprite() => LoadForScene(Items + "item_skilldeck_partsbox_06_thumb");
    public static Sprite? LoadTrainingBoostItemSprite() => LoadForScene(Items + "item_nurture_boost_thumb");
    public static Sprite? LoadPlayerPassItemSprite() => LoadForScene(Items + "item_playerpass_thumb");
    public static Sprite? LoadHideoutLocationItemSprite() => LoadForScene(Items + "item_hideout_thumb");
    public static Sprite? LoadCollectingItemSprite(int number) => LoadForScene($"{Items}item_collecting_{number:D3}_thumb");
    public static Sprite? LoadItemPackSprite(int number) => LoadForScene($"{Items}item_pack_{number:D2}_thumb");
    public static Sprite? LoadGiftBoxPackSprite() => LoadItemPackSprite(4);
    public static Sprite? LoadShopPackSprite() => LoadItemPackSprite(4);
    /// <summary>
    /// The name must be the whole file name: unlike the methods above, this adds no "item_" and no
    /// "_thumb".
    /// </summary>
    public static Sprite? LoadItemThumb256Sprite(string name) => LoadForScene(Items + name);
    /// <summary>
    /// Searches a sheet that is loaded without the name of the scene, unlike the single pictures
    /// here.
    /// </summary>
    public static Sprite? LoadCostumeVoicePackSprite(string name) => LoadFromSheet("Sprite/OutGame/Pack_CostumeVoice/CostumeVoice", name);

    // The plate below an icon, and the frame around it

    public static Sprite? LoadThumbFrameSprite(ThumbFrame frame) => LoadForScene($"Sprite/ThumbParts/img_thumb_frame_{(int)frame:D2}");
    /// <summary>
    /// Plate and frame share the number of the enum value, so a new ThumbFrame needs a picture of
    /// each kind.
    /// </summary>
    public static Sprite? LoadThumbBaseSprite(ThumbFrame frame) => LoadForScene($"Sprite/ThumbParts/img_thumb_bace_{(int)frame:D2}");

    public static Template? LoadItemDetailCellTemplate() => LoadTemplateForScene("Prefab/Popup/ItemDetailCell");
    public static Template? LoadRewardItemDetailCellTemplate() => LoadTemplateForScene("Prefab/Common/Cell/RewardItemDetailCell");
}
