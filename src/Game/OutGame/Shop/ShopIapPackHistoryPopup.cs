using Ostra.Stores;
using Ostra.UI;

namespace Ostra.OutGame.UI.Popup;

/// <summary>What the player has bought with money lately.</summary>
public sealed class ShopIapPackHistoryPopup : ClosePopup
{
    const string Texts = "shop-iap-pack-history-popup-";

    Node _listArea = null!, _listContent = null!, _loadingUI = null!;
    Text _attentionText = null!, _noneHistoryText = null!;

    public void Setup(IReadOnlyList<ShopPackHistoryEntry> entries, int maxCount)
    {
        _loadingUI.Active = true;
        // So many rows would make the popup stumble on its way in.
        OnShowAnimeEnd.Subscribe(_ =>
        {
            var hasAny = entries.Count > 0;
            (_listArea.Active, _attentionText.Node.Active, _noneHistoryText.Node.Active) = (hasAny, hasAny, !hasAny);
            (_noneHistoryText.Value, _attentionText.Value) = (LocalizedText.Get(Texts + "none-history-text"), LocalizedText.Format(Texts + "attention-text", maxCount));
            var cell = ResourceLoader.LoadShopPackHistoryCellTemplate();
            foreach (var entry in entries) cell?.Create<ShopIapPackHistoryCellView>(_listContent).Setup(entry);
            _loadingUI.Active = false;
        }).AddTo(this);
        Setup(useDefaultButtonSE: true);
    }
}

/// <summary>One thing out of a pack.</summary>
public sealed class ShopIapPackHistoryCellView : Component
{
    RewardItemThumbView _thumbView = null!;
    Text _name = null!, _description = null!, _dateText = null!;

    public void Setup(ShopPackHistoryEntry entry)
    {
        _thumbView.Setup(entry.Thumbnail, entry.Amount);
        (_name.Value, _description.Value) = (entry.ItemName, entry.PackName);
        _dateText.Value = LocalizedText.Format("gacha-history-cell-view-date-text", entry.CreatedText);
    }
}
