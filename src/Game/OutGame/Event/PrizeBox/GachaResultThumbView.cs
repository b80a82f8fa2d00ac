using Ostra.OutGame.Gacha;

namespace Ostra.OutGame.Event;

/// <summary>One prize out of the box.</summary>
public sealed class GachaResultThumbView : DrawnThumbView
{
    ResultItemView _resultItemView = null!;
    Text _valueText = null!;
    CommonButton _itemDetailButton = null!;
    readonly TaskCompletionSource _shown = new();
    GachaResultItem _item = null!;

    /// <summary>Completes when the icon is visible.</summary>
    public Task Shown => _shown.Task;

    public void Setup(GachaResultItem item)
    {
        _item = item;
        Cover();
        _resultItemView.SetIcon(item);
        _valueText.Node.Active = !item.IsConverted && item.RewardVal > 1;
        _valueText.Value = $"x{item.RewardVal:N0}";
        _itemDetailButton.OnTapLong.Where(_ => (ItemType)item.ItemType is not (ItemType.Character or ItemType.SupportCard)).Subscribe(_ =>
            ItemDetails.Show((ItemType)item.ItemType, item.ItemId, ThumbFrames.Of((ItemType)item.ItemType, item.Rarity), this)).AddTo(this);
    }

    /// <summary>Lets the player open the page of a drawn courier or keepsake.</summary>
    public void SetDetailButton()
    {
        if ((ItemType)_item.ItemType is not (ItemType.Character or ItemType.SupportCard)) return;
        _itemDetailButton.Node.Active = false;
        _resultItemView.SetDetailButton();
    }

    /// <summary>Called by the clip.</summary>
    public void ShownIcon()
    {
        _resultItemView.SetRarityEffect();
        _resultItemView.PlayAnime(_item.IsConverted ? "Change" : "Thumb");
        _resultItemView.ShowIconAnime();
        _shown.TrySetResult();
    }
}
