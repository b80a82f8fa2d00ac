namespace Ostra.OutGame.Deck;

/// <summary>Shows the rank that a team has, and the one that it would have after the changes.</summary>
public sealed class TeamRankView : Component
{
    Image _currentDeckRankImage = null!;
    Text _currentDeckRankPower = null!, _teamRankLabel = null!;
    Image? _cacheDeckRankImage;
    Text? _cacheDeckRankPower;
    Node[] _cacheDeckRankObj = [];

    public void ShowCurrentDeckRank(DeckRankDto rank)
    {
        _currentDeckRankImage.Sprite = ResourceLoader.LoadTeamRankThumbnail(rank.DeckRankType);
        _currentDeckRankPower.Value = $"{rank.MaxValue:N0}";
        _teamRankLabel.Value = rank.Label;
        ShowCacheDeckRank(false, rank);
    }

    public void ShowCacheDeckRank(bool isShown, DeckRankDto rank)
    {
        foreach (var part in _cacheDeckRankObj) part.Active = isShown;
        if (!isShown || _cacheDeckRankImage is null || _cacheDeckRankPower is null) return;
        _cacheDeckRankImage.Sprite = ResourceLoader.LoadTeamRankThumbnail(rank.DeckRankType);
        _cacheDeckRankPower.Value = $"{rank.MaxValue:N0}";
    }
}
