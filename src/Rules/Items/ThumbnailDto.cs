namespace Ostra;

/// <summary>What a thumbnail shows of one thing.</summary>
public sealed class ThumbnailDto
{
    public ItemType ItemType { get; set; }
    public int ItemId { get; set; }
    /// <summary>Decides the frame.</summary>
    public int BackgroundRarity { get; set; }
    /// <summary>Only for things that a player owns and can upgrade.</summary>
    public ThumbnailGrowthDto? Growth { get; set; }
    public ThumbnailRarityDto? RarityInfo { get; set; }
}

public sealed class ThumbnailGrowthDto
{
    public PieceColor PieceColor { get; set; }
    public int Level { get; set; }
    public int LimitBreakCount { get; set; }
    public int Rarity { get; set; }
    /// <summary>Bonus in an event, in percent.</summary>
    public int ExtraCount { get; set; }
}

public sealed class ThumbnailRarityDto
{
    public PieceColor PieceColor { get; set; }
    public int Rarity { get; set; }
}

/// <summary>A tag to filter by, and whether it is selected.</summary>
public sealed class TagFilterRowDto(string tag, bool isSelected)
{
    public string Tag { get; } = tag;
    public bool IsSelected { get; set; } = isSelected;
}
