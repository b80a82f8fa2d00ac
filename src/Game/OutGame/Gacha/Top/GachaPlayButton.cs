/*
 * Fills a draw button from an offer: its cost, one label for the count or limit, and the
 * advertising around it. Setup hides each group of labels before it shows any, so nothing remains
 * from an earlier offer. The tutorial draw gets no advertising, so ShowAppeal is skipped for it.
 */
using Ostra.Stores;

namespace Ostra.OutGame.Gacha;

/// <summary>The button for a draw, with labels that advertise it.</summary>
public sealed class GachaPlayButton : DrawButton
{
    Node _tutorialLabel = null!, _platinumPassLabel = null!, _appealRedBalloon = null!, _appealWhiteBalloon = null!;
    Node _appealBlueRibbon = null!, _stepBadge = null!, _paidArea = null!;
    Text _tutorialCountText = null!, _platinumPassCountText = null!, _appealRedBalloonText = null!, _appealWhiteBalloonText = null!;
    Text _appealBlueRibbonText = null!, _stepBadgeText = null!;

    public void Setup(GachaPlayButtonDto offer)
    {
        var detail = offer.Detail;
        var cost = (ItemType)offer.Detail.CostItemType;
        var limit = GachaAPI.ParseLimitPlayType(detail.LimitPlayType);
        var isTutorial = GachaTopStore.IsTutorialGacha(detail);
        var isPass = limit == GachaLimitPlayType.Vip;
        Setup(GachaCosts.IsSpecial(cost, limit, countsPass: true), cost, detail.CostItemVal, detail.BeforeDiscountItemVal,
            offer.Ticket?.ResourceName);
        _paidArea.Active = !isPass && !isTutorial;

        _tutorialLabel.Active = _platinumPassLabel.Active = _dailyLimitLabel.Active = _countLabel.Active = false;
        // The first match wins, so the tutorial's count hides any limit. A daily draw that costs
        // nothing falls through to the plain count, where 9 normal and 1 fixed give 10.
        if (isTutorial) Show(_tutorialLabel, _tutorialCountText, $"{detail.NormalCnt}");
        else if (limit == GachaLimitPlayType.DailyCount && detail.CostItemVal != 0)
            Show(_dailyLimitLabel, _dailyLimitCountText, $"{detail.LimitPlayCount}");
        else if (isPass) Show(_platinumPassLabel, _platinumPassCountText, $"{offer.LimitCount}");
        else Show(_countLabel, _playCountText, $"{detail.NormalCnt + detail.FixCnt}");

        _appealRedBalloon.Active = _appealWhiteBalloon.Active = _appealBlueRibbon.Active = _stepBadge.Active = false;
        if (!isTutorial) ShowAppeal(detail, isPass);
    }

    void ShowAppeal(IGachaDetailEntity detail, bool isPass)
    {
        var type = GameEnumHelpers.ParseGachaKind(GachaAPI.FindGacha(detail.GachaId, onlyOpen: false)?.GachaType ?? "");
        // Gachas with steps or stamps get the red balloon or none. For others, a free draw outside
        // the pass gets the ribbon and the rest the white balloon, whose text is a format: with a
        // reset hour of 5, "{0}:00" becomes "5:00".
        if (type == GachaType.StepUp || detail.GachaStampId > 0)
        {
            if (GachaTopStore.HasStampSlot(detail)) Show(_appealRedBalloon, _appealRedBalloonText, detail.AppealType);
        }
        else if (detail.CostItemVal == 0 && !isPass) Show(_appealBlueRibbon, _appealBlueRibbonText, detail.AppealType);
        else Show(_appealWhiteBalloon, _appealWhiteBalloonText,
            string.Format(detail.AppealType, CommonConstants.GetFloat("date_reset_hour")));
        // Independent of the choice above, so a step can have a badge and a balloon.
        if (detail is GachaStepupDetailEntity step) Show(_stepBadge, _stepBadgeText, step.StepupLabel);
    }
}
