/*
 * Shows the items of recently bought packs as rows, or a message when there are none. Setup puts
 * up the loading node and waits for the end of the opening animation; only then does it choose
 * between list and message, create the rows and take the loading node away. Each row is a
 * ShopIapPackHistoryCellView that fills itself from one entry.
 */
using Ostra.Stores;

namespace Ostra.OutGame.UI.Popup;

/// <summary>What was in the packs that the player has lately bought with money.</summary>
public sealed class ShopIapPackHistoryPopup : ClosePopup
{
    const string Texts = "shop-iap-pack-history-popup-";

    Node _listArea = null!, _listContent = null!, _loadingUI = null!;
    Text _attentionText = null!, _noneHistoryText = null!;

    /// <summary>
    /// The maxCount only goes into the attention text; the entries are not cut to it here.
    /// </summary>
    public void Setup(IReadOnlyList<ShopPackHistoryEntry> entries, int maxCount)
    {
        _loadingUI.Active = true;
        // Creating that many rows would make the popup's opening animation stutter.
        OnShowAnimeEnd.Subscribe(_ =>
        {
            var hasAny = entries.Count > 0;
            _listArea.Active = hasAny;
            _attentionText.Node.Active = hasAny;
            _noneHistoryText.Node.Active = !hasAny;
            _noneHistoryText.Value = LocalizedText.Get(Texts + "none-history-text");
            _attentionText.Value = LocalizedText.Format(Texts + "attention-text", maxCount);
            var cell = ResourceLoader.LoadShopPackHistoryCellTemplate();
            // If the template is null, the whole chain after "?." is skipped, Setup included, so
            // no rows appear and the loading node still goes away.
            foreach (var entry in entries) cell?.Create<ShopIapPackHistoryCellView>(_listContent).Setup(entry);
            _loadingUI.Active = false;
        }).AddTo(this);
        Setup(useDefaultButtonSE: true);
    }
}

/// <summary>An item from a pack that was bought.</summary>
public sealed class ShopIapPackHistoryCellView : Component
{
    RewardItemThumbView _thumbView = null!;
    Text _name = null!, _description = null!, _dateText = null!;

    public void Setup(ShopPackHistoryEntry entry)
    {
        _thumbView.Setup(entry.Thumbnail, entry.Amount);
        _name.Value = entry.ItemName;
        _description.Value = entry.PackName;
        _dateText.Value = LocalizedText.Format("gacha-history-cell-view-date-text", entry.CreatedText);
    }
}
