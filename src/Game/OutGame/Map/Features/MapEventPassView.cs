using Ostra.OutGame.Passes;
using Ostra.Stores;

namespace Ostra.OutGame.Map;

/// <summary>The current event pass, and how many more games its next reward takes. Hidden while no pass runs.</summary>
public sealed class MapEventPassView : Component
{
    Node _bgNormal = null!, _bgPremium = null!;
    Noti _eventPassBadge = null!;
    Image _gauge = null!;
    Text _needPlayCount = null!, _maxCount = null!, _nextLevel = null!;
    List<Node> _needPlayCountObj = [];
    CommonButton _eventPassButton = null!;

    public void Setup()
    {
        var running = EventPassStore.BuildTop();
        Node.Active = running is not null;
        if (running is not { } pass) return;
        Show(pass);
        // Skipping a stage counts for the pass, and the player stays on the map.
        StageSkipStore.Instance.SkipResult.Subscribe(_ => Show(EventPassStore.BuildTop() ?? pass)).AddTo(this);
        _eventPassButton.WhenTapped(() => Open(pass));
    }

    static void Open(EventPassDto pass)
    {
        if (pass.IsMaintenance) Notices.Tell(PopupTexts.Confirm, CommonTexts.GetText("event_pass_maintenance_desc"));
        else if (TimeUtility.IsWithinPeriod(pass.StartDate, pass.EndDate))
            SceneNavigator.ChangeScene(new EventPassSceneContext());
        else EventPassUIView.TellItIsOver(pass.ReceivableCount > 0);
    }

    void Show(EventPassDto pass)
    {
        _bgNormal.Active = !pass.IsPremium;
        _bgPremium.Active = pass.IsPremium;
        _eventPassBadge.SetNoti(pass.ReceivableCount);
        var missing = pass.PointsPerLevel - pass.PointInLevel;
        // At the highest level, `NextLevel` equals `CurrentLevel`.
        var isTop = missing < 1 && pass.NextLevel == pass.CurrentLevel;
        _gauge.Fill = isTop || pass.PointsPerLevel == 0 ? 1 : (float)pass.PointInLevel / pass.PointsPerLevel;
        _maxCount.Node.Active = isTop;
        foreach (var part in _needPlayCountObj) part.Active = !isTop;
        _needPlayCount.Value = $"{missing:N0}";
        _nextLevel.Value = $"{pass.NextLevel}";
    }
}
