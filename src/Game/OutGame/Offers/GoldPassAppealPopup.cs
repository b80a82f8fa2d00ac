/*
 * Advertises a pass with its two pictures and rewards, and publishes the player's choice on the
 * EventBus instead of selling anything here. Setup fills the reward slots, wires the buttons and
 * then calls the inherited Setup. The full reward list opens as a second popup, filled through
 * VipPassStore.
 */
using Ostra.Stores;

namespace Ostra.OutGame.Offers;

/// <summary>Advertises the gold or the platinum pass. Each has a template of its own.</summary>
public sealed class GoldPassAppealPopup : BasePopup
{
    Image _title = null!, _currencyImage = null!;
    Node _rewardArea = null!;
    Thumb[] _rewardThumbs = [];
    Text[] _rewardAmounts = [];
    CommonButton _shopButton = null!, _closeButton = null!, _rewardListButton = null!;

    public override IButtonInput YesButtonInput => _shopButton;
    public override IButtonInput CloseButtonInput => _closeButton;

    public void Setup(VipPassAppealDto pass)
    {
        _title.Sprite = ResourceLoader.LoadSpriteByPath("OutGame/VipPass/" + pass.HeaderImageName);
        _currencyImage.Sprite = ResourceLoader.LoadSpriteByPath("OutGame/VipPass/" + pass.BannerImageName);
        _rewardArea.Active = pass.Rewards.Count > 0;
        // The slots are fixed, so the rewards are fitted to them. With 2 rewards, slots 0 and 1
        // stay and the parents of the rest are hidden; rewards beyond the last slot aren't shown.
        // _rewardAmounts must follow the order of _rewardThumbs.
        foreach (var (i, thumb) in _rewardThumbs.Index())
        {
            thumb.Node.Parent!.Active = i < pass.Rewards.Count;
            if (i >= pass.Rewards.Count) continue;
            var (thumbnail, amount) = pass.Rewards[i];
            thumb.Setup(thumbnail.ItemType, thumbnail.ItemId, ThumbFrames.Of(thumbnail.ItemType, thumbnail.BackgroundRarity));
            _rewardAmounts[i].Value = amount > 1 ? $"x{amount:N0}" : "";
        }
        _rewardListButton.WhenTapped(ShowAllRewards);
        _shopButton.OnClickOnce.Subscribe(_ => EventBus.Instance.Publish(new ShowVipPassPurchaseAction(pass.PassType))).AddTo(this);
        Setup(useDefaultButtonSE: true);
    }

    /// <summary>
    /// The subscription must exist before the request goes out, and it ends when Publish returns,
    /// so only a list that arrives by then reaches the popup.
    /// </summary>
    static void ShowAllRewards()
    {
        using (VipPassStore.Instance.RewardList.Subscribe(AppServices.PopupProvider.Provide<GoldPassRewardListPopup>().Setup))
            EventBus.Instance.Publish(new RequestGoldPassRewardListAction());
    }
}
