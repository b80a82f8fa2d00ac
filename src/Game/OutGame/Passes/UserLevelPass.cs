/*
 * Draws the page of the user level pass and turns what UserLevelPassStore reports into popups.
 * Setup subscribes to the store once; each PassView value then goes through Refresh, while the
 * other streams open a message, a confirmation or a notice. Taps are published as actions on the
 * EventBus, and this view decides neither which pass comes next nor whether a reward is granted.
 * Refresh also remembers the pass drawn last, so that the list jumps only on a change of pass.
 */
using Ostra.OutGame.Passes;
using Ostra.Stores;

namespace Ostra.OutGame.UserLevelPass.View;

public sealed class UserLevelPassRootView : SimpleRootView;

/// <summary>The passes that grow with the player's own level. One follows the other, and the player can look at earlier ones.</summary>
public sealed class UserLevelPassUIView : PassPageView
{
    const string InfoTitle = "player_pass_info_title", AllReceivedTitle = "player_pass_all_received_title";

    Image _gauge = null!;
    Text _needExp = null!, _currentLevel = null!;
    Node _needExpObj = null!, _maxCount = null!;
    CommonButton _nextButton = null!, _prevButton = null!;
    int _shownPass;

    protected override GamePassType ReturnsTo => GamePassType.None;
    protected override TutorialType Help => TutorialType.UserLevelPassTutorial;
    protected override Task ReceiveAllAsync() => EventBus.Instance.PublishAsync(new ReceiveAllUserLevelPassRewardsAction(), Node.Life);
    protected override void AskToBuy() => EventBus.Instance.Publish(new ShowUserLevelPassBuyConfirmAction());

    public override void Setup()
    {
        base.Setup();
        // The two buttons send a relative step, 1 or -1. The store works out which pass that means
        // and answers with a new PassView or a message.
        _nextButton.WhenTapped(() => EventBus.Instance.Publish(new ShiftUserLevelPassViewAction(1)));
        _prevButton.WhenTapped(() => EventBus.Instance.Publish(new ShiftUserLevelPassViewAction(-1)));
        var store = UserLevelPassStore.Instance;
        // Header and levels arrive in one value, so a redraw can't mix the header of one pass with
        // the rows of another.
        store.PassView.Subscribe(view => Refresh(view.Header, view.Levels)).AddTo(this);
        // The progress check is published when the popup closes, so whatever it brings up follows
        // the list of received items instead of covering it.
        store.Received.Subscribe(items => PassPopups.TellReceived(items, "player_pass_received_desc",
            () => EventBus.Instance.Publish(new CheckUserLevelPassProgressAction()))).AddTo(this);
        store.BuyConfirm.Subscribe(pass => PassPopups.AskToBuy(ItemType.PremiumPlayerPass, Offer.Price, pass.PassName,
            () => EventBus.Instance.PublishAsync(new BuyUserLevelPassPremiumAction(), Node.Life))).AddTo(this);
        // The title takes two lookups: TextOfKey turns the constant's name into a key and that key
        // into the text. The description takes one.
        store.BuyFailed.Subscribe(_ => Notices.Tell(PassPopups.TextOfKey("player_pass_error_title"),
            CommonTexts.GetText("premium_player_pass_buy_fail_popup_desc"))).AddTo(this);
        store.ReceiveFailed.Subscribe(_ => Notices.Tell(PassPopups.TextOfKey("player_pass_error_title"),
            CommonTexts.GetText("receive_player_pass_reward_fail_popup_desc"))).AddTo(this);
        store.Unavailable.Subscribe(_ => PassPopups.Tell(InfoTitle,
            "player_pass_maintenance_desc").OnClose.Subscribe(_ => PassPopups.GoToMap())).AddTo(this);

        // The explicit null fills the optional offer parameter, so that the name after it lands in
        // the format arguments.
        store.AllReceived.Subscribe(name => PassPopups.Tell(InfoTitle, "player_pass_completed_desc", null, name)).AddTo(this);
        // Passing Offer connects the popup's yes button to the purchase and shows the price. The
        // lambda reads Offer when the message arrives, so it matches the page at that time.
        store.FreeTrackDone.Subscribe(pass => PassPopups.Tell(InfoTitle, "player_pass_normal_rewards_all_received_desc", Offer,
            pass.CurrentName, pass.NextName)).AddTo(this);
        store.PassAdvanced.Subscribe(pass => PassPopups.Tell(AllReceivedTitle, "player_pass_rewards_all_received_desc", null,
            pass.CurrentName, pass.NextName)).AddTo(this);
        store.NoNextWhilePreviewing.Subscribe(_ => PassPopups.Tell(InfoTitle, "player_pass_normal_rewards_not_all_received_desc"))
            .AddTo(this);
        store.FreeTrackDoneNoNext.Subscribe(_ => PassPopups.Tell(InfoTitle, "player_pass_normal_rewards_last_all_received_desc"))
            .AddTo(this);
        store.NextLockedNotPremium.Subscribe(next => PassPopups.Tell(InfoTitle, "player_pass_normal_rewards_not_all_received_next_desc",
            Offer, next)).AddTo(this);
        // The player already has the premium track here, so no offer is passed and the price text
        // stays empty.
        store.NextLockedPremium.Subscribe(next => PassPopups.Tell(InfoTitle, "player_pass_has_premium_not_rewards_all_received_next_desc",
            null, next)).AddTo(this);
    }

    void Refresh(UserLevelPassHeader pass, IReadOnlyList<UserLevelPassLevelRow> levels)
    {
        // During maintenance the page isn't drawn and _shownPass keeps its value. The player goes
        // straight to the map, without the popup that Unavailable opens.
        if (pass.IsMaintenance)
        {
            PassPopups.GoToMap();
            return;
        }
        _imageBanner.Sprite = ResourceLoader.LoadPlayerPassBanner(pass.UserLevelPassId);
        _titleText.Value = UserLevelPassMasterAPI.GetPass(pass.UserLevelPassId)?.Name ?? "";
        // Progress counts only below the next level. With NextLevel 12, a player at level 12 sees
        // a full gauge whatever Progress says, and one at level 11 sees Progress.
        _gauge.Fill = pass.PlayerLevel >= pass.NextLevel ? 1 : pass.Progress;
        _maxCount.Active = pass.IsCompleted;
        // Hidden for a completed pass and also once the next level is reached, since no experience
        // is missing then. A pass in the second state that isn't completed shows neither this nor
        // the maximum mark.
        _needExpObj.Active = !pass.IsCompleted && pass.PlayerLevel < pass.NextLevel;
        _needExp.Value = $"{pass.ExpToNext:N0}";
        _currentLevel.Value = $"{pass.PlayerLevel}";
        Show(pass.IsPremium, UserLevelPassStore.Instance.IapId, pass.Price, () => levels.Select(level =>
            new PassRow($"{level.Level}", level.IsReached, level.IsPassed, level.IsLast, Slot(level.FreeCell), Slot(level.PremiumCell))));
        // Hidden on the earliest pass, which has none before it.
        _prevButton.Node.Active = UserLevelPassMasterAPI.GetPassBefore(pass.UserLevelPassId) is not null;
        if (_shownPass != pass.UserLevelPassId) _rewards.JumpToCurrent();
        _shownPass = pass.UserLevelPassId;
    }

    /// <summary>
    /// The pass id comes from the reward, not from the page, so the action still names the right
    /// pass when the player is looking at an earlier one.
    /// </summary>
    PassSlot Slot(UserLevelPassRewardDto reward) => new(reward.Thumbnail, reward.Amount, reward.State, () => EventBus.Instance.PublishAsync(
        new ReceiveUserLevelPassRewardAction(reward.UserLevelPassRewardId, reward.Thumbnail, reward.Amount, reward.ValidateId,
            reward.PassId), Node.Life), Offer);
}
