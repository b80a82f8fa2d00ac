/*
 * Lists a festival's offers as buttons and opens the popups that follow a tap. A tapped button
 * only publishes an action; the confirmation and the reward gauge appear when the store emits
 * PlayConfirm and GaugeProgress. The area creates the buttons, and each button displays its own
 * offer.
 */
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

    void Show(IReadOnlyList<FesGachaPlayButtonDto> offers)
    {
        // The list is rebuilt on each emission. The children are copied first, as destroying them
        // may change the collection being walked.
        foreach (var child in _root.Node.Children.ToArray()) child.Destroy();
        foreach (var offer in offers)
        {
            // A former cost above 0 selects the template for discounts. An offer whose template or
            // button component is missing is left out, and the others still appear.
            if (ResourceLoader.LoadFesGachaPlayButtonTemplate(discount: offer.CostBeforeDiscount > 0)?.Create(_root.Node)
                .Get<FesGachaPlayButton>() is not { } button) continue;
            button.Setup(offer);
            button.WhenTapped(() => EventBus.Instance.Publish(new FesGachaPlayConfirmAction(offer.GachaId, offer.GachaDetailId)));
        }
    }
}

/// <summary>One way to draw at a festival.</summary>
public sealed class FesGachaPlayButton : DrawButton
{
    Node _appealWhiteBalloon = null!, _appealBlueBalloon = null!;
    Text _appealWhiteBalloonText = null!, _appealBlueBalloonText = null!;

    public void Setup(FesGachaPlayButtonDto offer)
    {
        var isFree = offer.CostAmount == 0;
        // Free draws and those limited per day or in total get the special background.
        Setup(isFree || offer.LimitType is GachaLimitPlayType.DailyCount or GachaLimitPlayType.TotalCount, offer.CostType, offer.CostAmount,
            offer.CostBeforeDiscount, GachaAPI.FindTicketByGacha(offer.GachaId)?.ResourceName);
        // The daily limit and the draw count exclude each other. A free draw shows its count even
        // if it is limited per day.
        var isDaily = offer.LimitType == GachaLimitPlayType.DailyCount && !isFree;
        _dailyLimitLabel.Active = isDaily;
        _countLabel.Active = !isDaily;
        _dailyLimitCountText.Value = $"{offer.LimitCount}";
        _playCountText.Value = $"{offer.DrawCount}";
        // The description goes into one balloon, blue for free draws and white for others; the
        // empty words hide the other one.
        Show(_appealWhiteBalloon, _appealWhiteBalloonText, isFree ? "" : offer.Description);
        Show(_appealBlueBalloon, _appealBlueBalloonText, isFree ? offer.Description : "");
    }
}
