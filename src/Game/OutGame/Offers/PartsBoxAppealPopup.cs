using Ostra.OutGame.UI.Popup;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Offers;

/// <summary>Advertises a pack with boxes of bike parts, with all that must be known before buying one.</summary>
public sealed class PartsBoxAppealPopup : OfferPopup
{
    ShopAppealItemThumbView[] _shopItemThumbViews = [];
    CommonButton _purchaseButton = null!, _guideLineButton = null!, _ratioButton = null!, _helpButton = null!;
    Text _priceText = null!;

    public void Setup(ShopAppealModel offer)
    {
        _priceText.Value = offer.PriceText;
        var items = offer.Items.OrderBy(item => item.ItemType == ItemType.ImmediatePartsGacha).ToList();
        foreach (var (i, view) in _shopItemThumbViews.Index())
        {
            view.Node.Active = i < items.Count;
            if (i < items.Count) view.Setup(items[i]);
        }
        _purchaseButton.Setup(SoundCatalogue.Se.Collect);
        _guideLineButton.SetSeEnabled(false);
        _ratioButton.Node.Active = offer.PartsBoxLists.Rates.Count > 0;
        Bind(_purchaseButton, () =>
        {
            IsInputEnabled = false;
            SceneNavigator.ChangeScene(new ShopSceneContext(Scenes.Active.Name, offer.ContentLayout, offer.TargetId, true));
        });
        Bind(_ratioButton, () => AppServices.PopupProvider.Provide<PartsBoxRewardRatioPopup>().Setup(offer.PartsBoxLists.Rates, offer.PartsBoxLists.FixRates));
        Bind(_helpButton, ShowHelp);
        Bind(_guideLineButton, PurchaseFlow.ShowGuidelines);
        Hang(offer.TitleTextureName, offer.BackGroundCharaId, offer.CharaColor, "Combo/ch_040_combo_07");

        void Bind(CommonButton button, Action tapped) => button.OnClickDefendChattering.Where(_ => IsInputEnabled).Subscribe(_ => tapped()).AddTo(this);
    }

    static void ShowHelp()
    {
        var popup = AppServices.PopupProvider.Provide<CommonPopup>();
        popup.Setup(CommonTexts.GetText("skill_deck_parts_box_help_title"), CommonTexts.GetText("skill_deck_parts_box_help_discription"), close: PopupTexts.Close);
        popup.UpdateContentTextAlign(Align.Left);
    }
}
