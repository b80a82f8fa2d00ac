namespace Ostra;

/// <param name="MaxValue">The power that was reached; DeckRankPower is what the rank requires.</param>
public sealed record DeckRankDto(DeckRankType DeckRankType, int DeckRankPower, int MaxValue, string Label = "")
{
    public string Label { get; } = Label == "" ? LocalizedText.Get("deck-rank-dto-label") : Label;
}

/// <summary>Published when the team's rank is checked: on the map, or when decks are saved. Ranks and rewards are only set if it has risen.</summary>
public sealed record DeckRankChangeDto(bool IsRankUp, DeckRankDto? Before, DeckRankDto? After,
    IReadOnlyList<(ThumbnailDto Thumbnail, int Amount)> Rewards);
