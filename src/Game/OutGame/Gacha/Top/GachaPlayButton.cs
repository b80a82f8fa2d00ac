using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Gacha;

/// <summary>One way to draw: how many things it brings, what it costs, and what speaks for it.</summary>
public sealed class GachaPlayButton : CommonButton
{
    const int TapGuard = 1000;

    Node _tutorialLabel = null!, _platinumPassLabel = null!, _dailyLimitLabel = null!, _countLabel = null!;
    Text _tutorialCountText = null!, _platinumPassCountText = null!, _dailyLimitCountText = null!, _playCountText = null!;
    Image _buttonBg = null!;
    Sprite _bgPinkSprite = null!, _bgOrangeSprite = null!;
    Node _appealRedBalloon = null!, _appealWhiteBalloon = null!, _appealBlueRibbon = null!, _stepBadge = null!;
    Text _appealRedBalloonText = null!, _appealWhiteBalloonText = null!, _appealBlueRibbonText = null!, _stepBadgeText = null!;
    Node _paidArea = null!;
    Text _paidLabel = null!, _costValueText = null!;
    Text? _costFreeText, _beforeDiscountCostValueText;
    Image _iconCostItem = null!;

    public void Setup(GachaPlayButtonDto way)
    {
        Setup(SoundCatalogue.Se.Collect, TapGuard);
        var detail = way.Detail;
        _buttonBg.Sprite = GachaCosts.IsSpecial((ItemType)detail.CostItemType, GachaAPI.ParseLimitPlayType(detail.LimitPlayType), countsPass: true) ? _bgPinkSprite : _bgOrangeSprite;
        ShowCount(way);
        ShowAppeal(detail);
        ShowCost(way);
        _paidArea.Active = !IsVip(detail) && !GachaTopStore.IsTutorialGacha(detail);
    }

    static bool IsVip(IGachaDetailEntity detail) => detail.LimitPlayType == nameof(GachaLimitPlayType.Vip);

    void ShowCount(GachaPlayButtonDto way)
    {
        var detail = way.Detail;
        _tutorialLabel.Active = _platinumPassLabel.Active = _dailyLimitLabel.Active = _countLabel.Active = false;
        if (GachaTopStore.IsTutorialGacha(detail)) Show(_tutorialLabel, _tutorialCountText, detail.NormalCnt);
        else if (detail.LimitPlayType == nameof(GachaLimitPlayType.DailyCount) && detail.CostItemVal != 0) Show(_dailyLimitLabel, _dailyLimitCountText, detail.LimitPlayCount);
        else if (IsVip(detail)) Show(_platinumPassLabel, _platinumPassCountText, way.LimitCount);
        else Show(_countLabel, _playCountText, detail.NormalCnt + detail.FixCnt);

        static void Show(Node label, Text count, int number)
        {
            label.Active = true;
            count.Value = $"{number}";
        }
    }

    void ShowAppeal(IGachaDetailEntity detail)
    {
        _appealRedBalloon.Active = _appealWhiteBalloon.Active = _appealBlueRibbon.Active = _stepBadge.Active = false;
        if (GachaTopStore.IsTutorialGacha(detail)) return;
        var type = GameEnumHelpers.ParseGachaKind(GachaAPI.FindGacha(detail.GachaId, onlyOpen: false)?.GachaType ?? "");
        if (type == GachaType.StepUp || detail.GachaStampId > 0)
        {
            EventBus.Instance.Publish(new CheckGachaStampSlotAction(detail.GachaId, detail.GachaDetailId, type));
            if (GachaTopStore.Instance.StampSlotState.CurrentValue.HasSlot) Say(_appealRedBalloon, _appealRedBalloonText, detail.AppealType);
        }
        else if (detail.CostItemVal == 0 && !IsVip(detail)) Say(_appealBlueRibbon, _appealBlueRibbonText, detail.AppealType);
        else Say(_appealWhiteBalloon, _appealWhiteBalloonText, string.Format(detail.AppealType, CommonConstants.GetFloat("date_reset_hour")));
        if (detail is GachaStepupDetailEntity step) Say(_stepBadge, _stepBadgeText, step.StepupLabel);

        static void Say(Node mark, Text text, string words)
        {
            mark.Active = words is not ("" or AppConstants.UnsetText);
            text.Value = words;
        }
    }

    void ShowCost(GachaPlayButtonDto way)
    {
        var detail = way.Detail;
        _paidLabel.Value = GachaCosts.PaidLabel((ItemType)detail.CostItemType);
        _iconCostItem.Sprite = GachaCosts.LoadIcon((ItemType)detail.CostItemType, way.Ticket?.ResourceName);
        var isFree = detail.CostItemVal == 0 && _costFreeText is not null;
        _costValueText.Node.Active = !isFree;
        _costValueText.Value = $"{detail.CostItemVal:N0}";
        if (_costFreeText is not null)
        {
            _costFreeText.Node.Active = isFree;
            _costFreeText.Value = LocalizedText.Get("gacha-play-button-value-text-free");
        }
        if (_beforeDiscountCostValueText is null) return;
        _beforeDiscountCostValueText.Node.Active = !isFree && detail.BeforeDiscountItemVal > 0;
        _beforeDiscountCostValueText.Value = $"<s>{detail.BeforeDiscountItemVal:N0}</s>";
    }
}
