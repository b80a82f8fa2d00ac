using Ostra.Stores;
using Shared.Audio;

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
            if (ResourceLoader.LoadFesGachaPlayButtonTemplate(discount: way.CostBeforeDiscount > 0)?.Create(_root.Node).Get<FesGachaPlayButton>() is not { } button) continue;
            button.Setup(way);
            button.OnClickDefendChattering.Subscribe(_ => EventBus.Instance.Publish(new FesGachaPlayConfirmAction(way.GachaId, way.GachaDetailId))).AddTo(button);
        }
    }
}

/// <summary>One way to draw at a festival.</summary>
public sealed class FesGachaPlayButton : CommonButton
{
    const int TapGuard = 1000;

    Node _dailyLimitLabel = null!, _countLabel = null!, _appealWhiteBalloon = null!, _appealBlueBalloon = null!;
    Text _dailyLimitCountText = null!, _playCountText = null!, _appealWhiteBalloonText = null!, _appealBlueBalloonText = null!, _paidLabel = null!, _costValueText = null!;
    Text? _costFreeText, _beforeDiscountCostValueText;
    Image _buttonBg = null!, _iconCostItem = null!;
    Sprite _bgPinkSprite = null!, _bgOrangeSprite = null!;

    public void Setup(FesGachaPlayButtonDto way)
    {
        Setup(SoundCatalogue.Se.Collect, TapGuard);
        var isFree = way.CostAmount == 0;
        _buttonBg.Sprite = isFree || way.LimitType is GachaLimitPlayType.DailyCount or GachaLimitPlayType.TotalCount ? _bgPinkSprite : _bgOrangeSprite;

        var isDaily = way.LimitType == GachaLimitPlayType.DailyCount && !isFree;
        (_dailyLimitLabel.Active, _countLabel.Active) = (isDaily, !isDaily);
        (_dailyLimitCountText.Value, _playCountText.Value) = ($"{way.LimitCount}", $"{way.DrawCount}");

        var hasAppeal = way.Description is not ("" or AppConstants.UnsetText);
        (_appealWhiteBalloon.Active, _appealBlueBalloon.Active) = (!isFree && hasAppeal, isFree);
        _appealWhiteBalloonText.Value = _appealBlueBalloonText.Value = way.Description;

        _paidLabel.Value = GachaCosts.PaidLabel(way.CostType);
        _iconCostItem.Sprite = GachaCosts.LoadIcon(way.CostType, way.TicketName);
        var saysFree = isFree && _costFreeText is not null;
        _costValueText.Node.Active = !saysFree;
        _costValueText.Value = $"{way.CostAmount:N0}";
        if (_costFreeText is not null)
        {
            _costFreeText.Node.Active = saysFree;
            _costFreeText.Value = LocalizedText.Get("gacha-play-button-value-text-free");
        }
        if (_beforeDiscountCostValueText is null) return;
        _beforeDiscountCostValueText.Node.Active = !saysFree && way.CostBeforeDiscount > 0;
        _beforeDiscountCostValueText.Value = $"<s>{way.CostBeforeDiscount:N0}</s>";
    }
}
