namespace Ostra.OutGame.TeamRank;

/// <summary>Called by the animation of a rank-up at the moment when the badge turns over.</summary>
public sealed class TeamRankAnimationEvent : Component
{
    Image _badge = null!;
    Text _deckRankPowerText = null!;
    (DeckRankType Rank, int Power) _next;

    public void Setup(DeckRankType rank, int power) => _next = (rank, power);

    public void SetNextRank()
    {
        _badge.Sprite = ResourceLoader.LoadTeamRankThumbnail(_next.Rank);
        _deckRankPowerText.Value = $"{_next.Power:N0}";
    }
}

/// <summary>
/// Called by the animation of the badge for the next rank at the moment when that badge turns over. If the player
/// has reached the last rank, the badge shows that one.
/// </summary>
public sealed class TeamRankNextAnimationEvent : Component
{
    Image _badge = null!;
    DeckRankType _rank;

    public void Setup(DeckRankType rank) => _rank = rank;

    public void SetNextRank()
    {
        var next = DeckRankMasterAPI.GetDeckRankEntities().Select(row => (DeckRankType)row.DeckRankType).Order()
            .FirstOrDefault(rank => rank > _rank, _rank);
        _badge.Sprite = ResourceLoader.LoadTeamRankThumbnail(next);
    }
}
