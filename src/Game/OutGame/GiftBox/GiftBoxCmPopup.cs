using Ostra.OutGame.Event;
using Ostra.Stores;

namespace Ostra.OutGame.UI.Popup;

/// <summary>Offers a gift for watching a video ad, and lists what it may be. With a pass, no ad is needed.</summary>
public sealed class GiftBoxCmPopup : BasePopup
{
    Node _rows = null!;
    Template _row = null!;
    CommonButton _yesButton = null!, _skipMovieButton = null!, _closeButton = null!;

    public override IButtonInput? YesButtonInput => null;
    public override IButtonInput CloseButtonInput => _closeButton;

    public void Setup()
    {
        foreach (var reward in GiftBoxAdRewardAPI.GetCandidates(ItemType.None)) _row.Create<GiftBoxCmCellView>(_rows).SetData(reward.Item);
        _yesButton.WhenTapped(() => Node.Run(async () =>
        {
            if (await RewardedVideoAd.TryShowAsync(Node.Life)) Take();
        }));
        _skipMovieButton.OnClickOnce.Subscribe(_ => Take()).AddTo(this);
        _closeButton.OnClickOnce.Subscribe(_ => Hide()).AddTo(this);
        RewardAdButtons.Bind(_yesButton, _skipMovieButton, this);
        Setup(useDefaultButtonSE: true);
    }

    /// <summary>Requests the gift. The gift box then shows what it was.</summary>
    void Take()
    {
        EventBus.Instance.Publish(new GiftBoxAdRewardAction());
        Hide();
    }
}

public sealed class GiftBoxCmCellView : Component
{
    GiftBoxItemThumbView _thumb = null!;
    Text _name = null!;

    public void SetData(ItemAmount item)
    {
        var id = item.Id;
        _thumb.SetupGiftBox(new(GiftBoxCellKind.MovieAd, Item: RewardLookup.BuildDisplayRecord(item.Type, id), Amount: item.Amount));
        _name.Value = RewardLookup.GetName(item.Type, id);
    }
}
