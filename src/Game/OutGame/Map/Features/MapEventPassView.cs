namespace Ostra.OutGame.Map;

/// <summary>An event's pass: how many more games there are to its next reward. Whoever set it up answers its taps.</summary>
public sealed class MapEventPassView : Component
{
    Node _bgNormal = null!, _bgPremium = null!;
    Noti _eventPassBadge = null!;
    Image _gauge = null!;
    Text _needPlayCount = null!, _maxCount = null!, _nextLevel = null!;
    List<Node> _needPlayCountObj = [];
    CommonButton _eventPassButton = null!;

    public Observable<Unit> OnTapButton => _eventPassButton.OnClickDefendChattering;

    public void Setup(EventPassDto pass)
    {
        (_bgNormal.Active, _bgPremium.Active) = (!pass.IsPremium, pass.IsPremium);
        _eventPassBadge.SetNoti(pass.ReceivableCount);
        var missing = pass.PointsPerLevel - pass.PointInLevel;
        // Only at the top is the next level the present one.
        var isTop = missing < 1 && pass.NextLevel == pass.CurrentLevel;
        _gauge.Fill = isTop || pass.PointsPerLevel == 0 ? 1 : (float)pass.PointInLevel / pass.PointsPerLevel;
        _maxCount.Node.Active = isTop;
        foreach (var part in _needPlayCountObj) part.Active = !isTop;
        (_needPlayCount.Value, _nextLevel.Value) = ($"{missing:N0}", $"{pass.NextLevel}");
    }
}
