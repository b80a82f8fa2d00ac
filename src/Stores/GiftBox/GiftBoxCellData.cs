namespace Ostra.Stores;

public enum GiftBoxCellKind { Unreceived = 0, Received = 1, MovieAd = 2, OfferWall = 3 }

/// <summary>A row of the gift box: a gift, or one of the two ways to get more.</summary>
public sealed record GiftBoxCellData(GiftBoxCellKind Kind, int Id = 0, ThumbnailDto? Item = null, int Amount = 0, string Name = "",
    string Description = "",
    string PresentAt = "", string Remaining = "", bool IsReceived = false, string ReceiveAt = "", bool CanWatchAd = false)
{
    public bool CanCollect { get; init; }

    /// <summary>Why the player can't have it yet, or gets something else; mostly empty.</summary>
    public string Note { get; init; } = "";
}
