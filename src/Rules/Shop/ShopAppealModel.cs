namespace Ostra;

/// <summary>An offer that the game shows automatically, with all that its popups and icons say.</summary>
public sealed record ShopAppealModel(ShopAppealKind Kind, int TargetId)
{
    public int DisplayOrder { get; init; }
    public MapShopAppealType MapShopAppealType { get; init; }

    public string TitleTextureName { get; init; } = "";

    /// <summary>The word "empty" if there is no description.</summary>
    public string Description { get; init; } = "";

    public IReadOnlyList<ShopAppealItemDto> Items { get; init; } = [];

    public int PackRarity { get; init; }

    /// <summary>The chances of what is in its parts boxes: for ordinary draws, and for guaranteed ones.</summary>
    public (IReadOnlyList<GachaRateRowDto> Rates, IReadOnlyList<GachaRateRowDto> FixRates) PartsBoxLists { get; init; } = ([], []);

    /// <summary>The coins that it offers.</summary>
    public ShopCoinRow? CurrencyProduct { get; init; }

    // The courier beside it

    public int BackGroundCharaId { get; init; }
    public PieceColor CharaColor { get; init; }

    /// <summary>"0" for none.</summary>
    public string ShowVoiceName { get; init; } = "0";

    public bool OwnsCharacter { get; init; } = true;

    // The sale

    public ShopAppealCondition SaleConditionType { get; init; }
    public ShopCategory ContentLayout { get; init; } = ShopCategory.Set;

    /// <summary>Whether the offer has an end, which is shown.</summary>
    public bool HasPeriod { get; init; }

    /// <summary>When the offer of a pack ends, in the date format of the master data, or "0" if it has no end. Always "0" for coins.</summary>
    public string PeriodText { get; init; } = "0";

    public int Price { get; init; }
    public string PriceText { get; init; } = "";
    public bool IsSoldOut { get; init; }

    /// <summary>Whether it links to the game's web shop, with the banner <see cref="StoreBannerName"/>.</summary>
    public bool IsShowOfficialLink { get; init; }
    public string StoreBannerName { get; init; } = "0";
    public bool IsSale { get; init; }

    // What the player has seen of it

    public bool IsCheckedByButton { get; set; }

    /// <summary>When it was last shown, by the game clock; 0 for never.</summary>
    public long LatestAppealTime { get; init; }
}
