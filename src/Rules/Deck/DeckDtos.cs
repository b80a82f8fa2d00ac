namespace Ostra;

/// <param name="MaxValue">The deck's power that gave the rank.</param>
public sealed record DeckRankDto(DeckRankType DeckRankType, int DeckRankPower, int MaxValue, string Label = "")
{
    public string Label { get; } = Label == "" ? LocalizedText.Get("deck-rank-dto-label") : Label;
}

/// <summary>Published after every change of a deck; only a rise has ranks and rewards.</summary>
public sealed record DeckRankChangeDto(bool IsRankUp, DeckRankDto? Before, DeckRankDto? After,
    IReadOnlyList<(ThumbnailDto Thumbnail, int Amount)> Rewards);
