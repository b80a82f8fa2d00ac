/*
 * Draws the page of a stage clear pass and keeps it in step with StageClearPassStore. Setup
 * subscribes to the store: Passes rebuilds the area tabs, Selected redraws the page through
 * Refresh, and the other streams open popups or notices. What the player does goes the other way,
 * as actions on the EventBus, and the result comes back through those streams.
 */
using Ostra.OutGame.Passes;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.StageClearPass.View;

public sealed class StageClearPassRootView : SimpleRootView;

/// <summary>The pass of a region: each district that is cleared has its rewards. Every area has its own tab.</summary>
public sealed class StageClearPassUIView : PassPageView
{
    Node _toggleAreaObj = null!, _areaToggleContent = null!;
    ToggleGroup _areaToggleGroup = null!;
    Template _areaToggle = null!;
    Image _gauge = null!;
    Text _clearMapCount = null!;
    int _shownPass;

    protected override GamePassType ReturnsTo => GamePassType.StageClearPass;
    protected override TutorialType Help => TutorialType.StageClearPass;
    protected override Task ReceiveAllAsync() => EventBus.Instance.PublishAsync(new ReceiveAllStageClearPassRewardsAction(), Node.Life);
    protected override void AskToBuy() => EventBus.Instance.Publish(new RequestStageClearPassBuyInfoAction());

    public override void Setup()
    {
        base.Setup();
        var store = StageClearPassStore.Instance;
        store.Passes.Subscribe(ShowAreas).AddTo(this);
        store.Selected.Subscribe(Refresh).AddTo(this);
        store.Received.Subscribe(items => PassPopups.TellReceived(items, "stage_clear_pass_received_desc", () => { })).AddTo(this);
        store.ReceiveFailed.Subscribe(_ => Notices.Tell(CommonTexts.GetText("stage_clear_pass_error_title"),
            CommonTexts.GetText("receive_stage_clear_pass_reward_fail_popup_desc"))).AddTo(this);
        // AskToBuy only publishes a request, and this confirmation opens when the store answers
        // it. Offer.Price is read at that moment, not during Setup. The popup hides once the buy
        // action completes, and stays open if it throws.
        store.BuyInfo.Subscribe(pass => PassPopups.AskToBuy(ItemType.PremiumStageClearPass, Offer.Price, pass.Title,
            () => EventBus.Instance.PublishAsync(new BuyStageClearPassAction(), Node.Life))).AddTo(this);
        store.Unavailable.Subscribe(_ => PassPopups.Tell("stage_clear_pass_info_title", "stage_clear_pass_maintenance_desc")
            .OnClose.Subscribe(_ => PassPopups.GoToMap())).AddTo(this);
    }

    /// <summary>
    /// Builds the tabs anew for each list. With no area or a single one there is nothing to choose,
    /// so the old tabs are removed, the bar is hidden and no tab is created.
    /// </summary>
    void ShowAreas(IReadOnlyList<StageClearPassToggleDTO> areas)
    {
        // Walks a copy, since destroying a child can change the collection of children.
        foreach (var old in _areaToggleContent.Children.ToArray()) old.Destroy();
        _toggleAreaObj.Active = areas.Count > 1;
        if (areas.Count < 2) return;
        foreach (var (i, area) in areas.Index())
        {
            var tab = _areaToggle.Create<CommonToggle>(_areaToggleContent);
            tab.Setup(_areaToggleGroup, area.AreaName, area.AreaName, i);
            tab.SetOn(i == 0);
            // Changing tabs turns one toggle off and another on, and the filter lets only the
            // latter publish. Each round of the loop has its own i, so each tab selects its own
            // index.
            tab.Tab.Changed.Where(isOn => isOn).WithSe(SoundCatalogue.Se.Select)
                .Subscribe(_ => EventBus.Instance.Publish(new SelectStageClearPassAction(i))).AddTo(tab);
        }
    }

    void Refresh(StageClearPassDto pass)
    {
        _imageBanner.Sprite = ResourceLoader.LoadClearPassBanner(pass.CountryId);
        // An area named like its country is left out so that the name doesn't appear twice. The
        // empty text may leave a separator at the end, which Trim removes: "North · " becomes
        // "North".
        _titleText.Value = CommonTexts.Format("stage_clear_pass_area_progress_text", pass.CountryName,
            pass.AreaName == pass.CountryName ? "" : pass.AreaName).Trim(' ', '·');
        // Without the cast, integer division would give 0 until the pass is complete; 3 of 12
        // gives 0.25. A pass without rows gets an empty gauge instead of a division by zero.
        _gauge.Fill = pass.RowCount == 0 ? 0 : (float)pass.UnlockedCount / pass.RowCount;
        _clearMapCount.Value = $"{pass.UnlockedCount}/{pass.RowCount}";
        Show(pass.IsPremiumPurchased, StageClearPassStore.Instance.SelectedIapId, pass.PremiumPrice, () => pass.Rows.Select(row =>
            new PassRow(row.MapName, row.IsCleared, row.IsNextCleared, row.IsLast, Slot(row.FreeReward), Slot(row.PremiumReward))));
        // Jumps only when the pass differs from the one drawn last. A refresh of the same pass, as
        // after a received reward, leaves the scroll position to the player.
        if (_shownPass != pass.StageClearPassId) _rewards.JumpToCurrent();
        _shownPass = pass.StageClearPassId;
    }

    PassSlot Slot(StageClearPassRewardDto reward) =>
        new(reward.Thumbnail, reward.Amount, reward.State,
            () => EventBus.Instance.PublishAsync(new ReceiveStageClearPassRewardAction(reward.StageClearPassRewardId), Node.Life), Offer);
}
