using Ostra.Stores;

namespace Ostra.OutGame.Gacha;

/// <summary>The ways to draw at a festival.</summary>
public sealed class FesGachaPlayButtonAreaView : Component
{
    Place _root = null!;

    public void Setup()
    {
        var store = FesGachaStore.Instance;
        store.PlayButtons.Subscribe(Show).AddTo(this);
        store.PlayConfirm.Subscribe(GachaPopups.AskBeforePlay).AddTo(this);
        store.GaugeProgress.Subscribe(shown => GachaPopups.ShowRewardGauge(shown.Progress, shown.Confirm)).AddTo(this);
    }

    void Show(IReadOnlyList<FesGachaPlayButtonDto> ways)
    {
        foreach (var child in _root.Node.Children.ToArray()) child.Destroy();
        foreach (var way in ways)
        {
            if (ResourceLoader.LoadFesGachaPlayButtonTemplate(discount: way.CostBeforeDiscount > 0)?.Create(_root.Node)
                .Get<FesGachaPlayButton>() is not { } button) continue;
            button.Setup(way);
            button.WhenTapped(() => EventBus.Instance.Publish(new FesGachaPlayConfirmAction(way.GachaId, way.GachaDetailId)));
        }
    }
}

/// <summary>One way to draw at a festival.</summary>
public sealed class FesGachaPlayButton : DrawButton
{
    Node _appealWhiteBalloon = null!, _appealBlueBalloon = null!;
    Text _appealWhiteBalloonText = null!, _appealBlueBalloonText = null!;

    public void Setup(FesGachaPlayButtonDto way)
    {
        var isFree = way.CostAmount == 0;
        Setup(isFree || way.LimitType is GachaLimitPlayType.DailyCount or GachaLimitPlayType.TotalCount, way.CostType, way.CostAmount,
            way.CostBeforeDiscount, GachaAPI.FindTicketByGacha(way.GachaId)?.ResourceName);
        var isDaily = way.LimitType == GachaLimitPlayType.DailyCount && !isFree;
        _dailyLimitLabel.Active = isDaily;
        _countLabel.Active = !isDaily;
        _dailyLimitCountText.Value = $"{way.LimitCount}";
        _playCountText.Value = $"{way.DrawCount}";
        Show(_appealWhiteBalloon, _appealWhiteBalloonText, isFree ? "" : way.Description);
        Show(_appealBlueBalloon, _appealBlueBalloonText, isFree ? way.Description : "");
    }
}
