/*
 * Lists the gem products, reports which one the player picks, and confirms a finished purchase. A
 * tap on a cell calls the delegate passed down through the list controller, which emits the
 * product id on OnPurchaseShopCoin; buying is up to the subscriber. Since the popup stays open,
 * the caller passes the new rows to ReloadData afterwards, and PurchaseDiaCompletePopup shows the
 * balance before and after.
 */
using Shared.Audio;

namespace Ostra.OutGame.UI.Popup;

/// <summary>Sells gems for money. It stays open after a purchase.</summary>
public sealed class PurchaseDiaPopup : ClosePopup
{
    readonly Subject<int> _onPurchaseShopCoin = new();

    CommonButton _guideLineButton = null!;
    PurchaseDiaListController _purchaseDiaListController = null!;

    public IButtonInput GuideLineButtonInput => _guideLineButton;

    /// <summary>Emits the id of the product that the player wants to buy.</summary>
    public Observable<int> OnPurchaseShopCoin => _onPurchaseShopCoin;

    public void Setup(IReadOnlyList<ShopCoinRow> products)
    {
        _guideLineButton.SetSeEnabled(false);
        _purchaseDiaListController.Setup(products, _onPurchaseShopCoin.OnNext);
        Setup(useDefaultButtonSE: true);
        PlaySe(SoundCatalogue.Se.Popshop);
    }

    /// <summary>
    /// Replaces just the cells. Calling Setup again would also repeat the base setup and the
    /// opening sound.
    /// </summary>
    public void ReloadData(IReadOnlyList<ShopCoinRow> products) => _purchaseDiaListController.Setup(products, _onPurchaseShopCoin.OnNext);
}

/// <summary>The products, two in a row.</summary>
public sealed class PurchaseDiaListController : Component
{
    Node _content = null!;
    Template _cell = null!;

    public void Setup(IReadOnlyList<ShopCoinRow> products, Action<int> chosen)
    {
        // Old cells go first, so a reload doesn't append to them. ToArray gives the loop a copy
        // that destroying children can't change.
        foreach (var old in _content.Children.ToArray()) old.Destroy();
        foreach (var product in products) _cell.Create<PurchaseDiaListRowCellView>(_content).SetData(product, chosen);
    }
}

/// <summary>A product: the number of gems, how long and how often it is sold, and its price.</summary>
public sealed class PurchaseDiaListRowCellView : Component
{
    const string Texts = "purchase-dia-list-row-cell-view-";

    CommonButton _input = null!;
    Image _diaImage = null!;
    Text _titleText = null!, _diaAmountText = null!, _termText = null!, _remainCountText = null!, _priceText = null!, _balloonText = null!;
    Node _balloon = null!;
    RewardItemThumbView _thumbView = null!;

    public void SetData(ShopCoinRow product, Action<int> chosen)
    {
        _titleText.Value = product.Title;
        _diaImage.Sprite = ResourceLoader.LoadItemThumb256Sprite(product.ImageName);
        _thumbView.Node.Active = product.FirstReward is not null;
        if (product.FirstReward is { } reward)
            _thumbView.Setup(RewardLookup.BuildDisplayRecord(reward.Type, reward.Id), reward.Amount);
        // Empty without free gems. The result is itself an argument of the "coin" text, so one
        // label holds both amounts.
        var freeCoins = product.FreeCoin > 0 ? Fill("free-coin", $"{product.FreeCoin:N0}") : "";
        _diaAmountText.Value = Fill("coin", $"{product.Coin:N0}", freeCoins);
        // An empty text and the unset marker both mean that the sale has no end; neither may reach
        // the date formatting.
        _termText.Value = product.SaleEndText is "" or AppConstants.UnsetText ? LocalizedText.Get(Texts + "no-term")
            : Fill("term", TimeUtility.FormatDateTime(product.SaleEndText));
        // A LimitCount below 1 means that purchases aren't limited, and RemainingCount is then
        // ignored, here and for the button.
        _remainCountText.Value = product.LimitCount < 1 ? LocalizedText.Get(Texts + "zero-left")
            : Fill("remaining-times", product.RemainingCount);
        _priceText.Value = product.PriceLabel;
        _balloon.Active = product.FreeCoin > 0;
        _balloonText.Value = Fill("bonus-label", $"{product.FreeCoin:N0}");
        // With a limit of 3 and 0 remaining the button is disabled; with a limit of 0 it stays
        // enabled whatever remains.
        _input.SetInteractable(product.LimitCount < 1 || product.RemainingCount > 0);
        _input.WhenTapped(() => chosen(product.ShopCoinId));
    }

    /// <summary>
    /// Adds the common prefix, so "term" looks up "purchase-dia-list-row-cell-view-term".
    /// </summary>
    static string Fill(string key, params object[] values) => LocalizedText.Format(Texts + key, values);
}

/// <summary>Confirms a purchase of gems: how many the player had before, and has now.</summary>
public sealed class PurchaseDiaCompletePopup : ClosePopup
{
    Image _diaImage = null!;
    Text _description = null!, _preAmount = null!, _afterAmount = null!;

    /// <summary>
    /// The caller has to note the balance before buying and open this after the wallet is updated,
    /// because the new balance is read from the wallet here and not computed as before plus bought.
    /// </summary>
    public static PurchaseDiaCompletePopup Open(int bought, int before)
    {
        var popup = AppServices.PopupProvider.Provide<PurchaseDiaCompletePopup>();
        popup.Setup(bought, before, Stores.CurrencyWalletStore.Instance.TotalCoin.CurrentValue);
        return popup;
    }

    public void Setup(int bought, int before, int after)
    {
        // The picture is looked up by the number of gems bought, not by a product id.
        _diaImage.Sprite = ResourceLoader.LoadItemThumb256Sprite(ShopCoinMasterAPI.GetImageNameFor(bought));
        _description.Value = LocalizedText.Format("purchase-dia-complete-popup-description", $"{bought:N0}");
        _preAmount.Value = $"{before:N0}";
        _afterAmount.Value = $"{after:N0}";
        Setup(useDefaultButtonSE: true);
        PlaySe(SoundCatalogue.Se.Billing);
    }
}
