namespace Ostra.OutGame.Deck;

/// <summary>The rank that a team's power gives, and the one that it would have with what was changed.</summary>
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
        (_currentDeckRankPower.Value, _teamRankLabel.Value) = ($"{rank.MaxValue:N0}", rank.Label);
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
