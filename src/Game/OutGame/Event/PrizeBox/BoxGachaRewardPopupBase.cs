using Ostra.OutGame.Stage;
using Ostra.Stores;

namespace Ostra.OutGame.Event;

/// <summary>What is in a prize box: the prizes that lead on to the next one, and all others.</summary>
public abstract class BoxGachaRewardPopupBase : ClosePopup
{
    protected Text _resetBoxGachaDescription = null!;
    Node _resetTargetContent = null!, _normalContent = null!, _resetTargetHead = null!, _normalHead = null!;
    Template _cellViewPrefab = null!;
    readonly List<BoxGachaRewardCellView> _cells = [];

    protected static BoxGachaStore Store => BoxGachaStore.Instance;

    public abstract void Setup(PrizeBoxEvent box);

    protected void Open(int boxGachaId)
    {
        var last = BoxGachaAPI.GetLastLapEntity(boxGachaId)?.GachaLap ?? 0;
        _resetBoxGachaDescription.Value = CommonTexts.Format("box_gacha_reset_all_reward_popup_description", last - 1, last);
        Setup(useDefaultButtonSE: true);
    }

    /// <param name="isCurrent">Whether this is the current box. Then it shows what is left.</param>
    protected void ShowBox(int boxGachaId, int lap, bool isCurrent)
    {
        foreach (var cell in _cells) cell.Node.Destroy();
        _cells.Clear();
        var left = Store.RemainingSlots.CurrentValue.CountBy(slot => slot.Content.Id).ToDictionary();
        foreach (var prize in BoxGachaAPI.GetPrizeEntitiesOfLap(boxGachaId, lap))
        {
            var cell = _cellViewPrefab.Create<BoxGachaRewardCellView>(prize.IsResetTarget ? _resetTargetContent : _normalContent);
            cell.Setup(prize, isCurrent ? left.GetValueOrDefault(prize.Id) : null);
            _cells.Add(cell);
        }
        _resetTargetContent.Active = _resetTargetHead.Active = _cells.Exists(cell => cell.Node.Parent == _resetTargetContent);
        _normalContent.Active = _normalHead.Active = _cells.Exists(cell => cell.Node.Parent == _normalContent);
        _normalContent.Above<ScrollArea>()!.Offset = default;
    }
}

/// <summary>Shows the current box, and leads to the next one.</summary>
public abstract class GachaCurrentRewardDetailPopup : BoxGachaRewardPopupBase
{
    Text _remainText = null!, _gachaLapText = null!;
    CommonButton _resetButton = null!;

    public override void Setup(PrizeBoxEvent box)
    {
        var lap = Store.Lap.CurrentValue;
        ShowBox(box.BoxGachaId, lap, isCurrent: true);
        _remainText.Value = $"{Store.RemainingSlots.CurrentValue.Count}/{Store.AllSlots.CurrentValue.Count}";
        var words = box.Words + "gacha-current-reward-detail-popup-gacha-lap";
        _gachaLapText.Value = $"{LocalizedText.Get("label-" + words)} {lap}{LocalizedText.Get(words)}";
        _resetButton.WhenTapped(() => Reset(box));
        Open(box.BoxGachaId);
    }

    /// <summary>Opens the next box if all top prizes of the current one have been drawn. The last box, which repeats, must be empty.</summary>
    void Reset(PrizeBoxEvent box)
    {
        var left = Store.RemainingSlots.CurrentValue;
        var isLast = BoxGachaMath.IsAtLastLap(box.BoxGachaId, Store.Lap.CurrentValue);
        if (isLast ? left.Count > 0 : !BoxGachaMath.NoResetTargetLeft(left))
        {
            var warning = CommonTexts.GetText(isLast
                ? "box_gacha_after_final_lap_warning_popup_desc" : "box_gacha_after_acquired_all_target_warning_popup_desc");
            Notices.TellWithClose(PopupTexts.Confirm, warning);
            return;
        }
        Notices.Ask(PopupTexts.Confirm, CommonTexts.GetText("box_gacha_reset_confirm_popup_desc"), () =>
        {
            EventBus.Instance.Publish(new AdvanceBoxGachaLapAction());
            EventBus.Instance.Publish(new RebuildBoxGachaAction());
            Notices.TellWithClose(PopupTexts.Confirm, CommonTexts.GetText("box_gacha_reset_complete_popup_desc"));
        }, LocalizedText.Get("const-button-yes")).OnClose.Subscribe(_ => Hide()).AddTo(this);
    }
}

/// <summary>All boxes, each on a tab. The last one comes again and again.</summary>
public abstract class GachaAllRewardDetailPopup : BoxGachaRewardPopupBase
{
    LapTabs _lapTabs = null!;

    public override void Setup(PrizeBoxEvent box)
    {
        var current = Store.Lap.CurrentValue;
        var last = BoxGachaAPI.GetLastLapEntity(box.BoxGachaId)?.GachaLap ?? 0;
        var shown = Math.Min(current, last);
        var words = box.Words + "gacha-all-reward-detail-popup-lap-toggle-label";
        _lapTabs.Setup([.. Enumerable.Range(1, last)], shown, Show,
            lap => LocalizedText.Format(words, lap) + (lap == last ? LocalizedText.Get(words + "-add") : ""));
        Show(shown);
        Open(box.BoxGachaId);

        void Show(int lap) => ShowBox(box.BoxGachaId, lap, isCurrent: lap == shown);
    }
}

public sealed class RaidEventGachaCurrentRewardDetailPopup : GachaCurrentRewardDetailPopup;
public sealed class MarathonEventGachaCurrentRewardDetailPopup : GachaCurrentRewardDetailPopup;
public sealed class RaidEventGachaAllRewardDetailPopup : GachaAllRewardDetailPopup;
public sealed class MarathonEventGachaAllRewardDetailPopup : GachaAllRewardDetailPopup;
