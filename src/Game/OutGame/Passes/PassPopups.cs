using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Passes;

/// <summary>The popups that the pages of game passes share. The event pass has its own.</summary>
static class PassPopups
{
    /// <param name="offer">Adds a button for buying the premium track.</param>
    public static CommonPopup Tell(string titleKey, string textKey, PassOffer? offer = null, params string[] names)
    {
        var popup = AppServices.PopupProvider.Provide<CommonPopup>(PopupPaths.PlayerPassPopup);
        if (offer is not null) popup.YesButtonInput.OnClickOnce.Subscribe(_ => offer.Buy()).AddTo(popup);
        popup.Setup(CommonTexts.GetText(titleKey), CommonTexts.Format(textKey, names), offer?.Price ?? "", PopupTexts.Close);
        return popup;
    }

    /// <summary>Returns a localized text. Its key is the value of the constant with this name.</summary>
    public static string TextOfKey(string constant) => LocalizedText.Get(CommonTexts.GetText(constant));

    public static void TellReceived(IReadOnlyList<RewardItemDto> items, string textKey, Action closed)
    {
        var popup = AppServices.PopupProvider.Provide<ReceivedItemPopup>();
        popup.OnClose.Subscribe(_ => closed());
        popup.Setup(items, TextOfKey(textKey));
    }

    /// <param name="buy">Makes the purchase. The popup closes when it completes.</param>
    public static void AskToBuy(ItemType pass, string price, string passName, Func<Task> buy)
    {
        var popup = AppServices.PopupProvider.Provide<UserLevelPassBuyConfirmPopup>();
        popup.PlayButton.WhenTapped(() => popup.Node.Run(async () =>
        {
            await buy();
            popup.Hide();
        }));
        popup.Setup(pass, price, passName);
    }

    public static void GoToMap() => SceneNavigator.OpenDeepLink(SceneNames.OutGameMap);
}

/// <summary>Asks before the premium track is bought.</summary>
public sealed class UserLevelPassBuyConfirmPopup : BasePopup
{
    CommonTextButton _closeButton = null!, _playButton = null!, _coinGuidLineButton = null!;
    Text _playButtonCostValueText = null!, _desc = null!;
    Image _icon = null!;

    public override IButtonInput? YesButtonInput => null;
    public override IButtonInput CloseButtonInput => _closeButton;
    public CommonTextButton PlayButton => _playButton;

    public void Setup(ItemType pass, string price, string passName)
    {
        _icon.Sprite = ResourceLoader.LoadItemThumbSprite(pass, 0);
        _desc.Value = CommonTexts.Format("player_pass_buy_confirm_desc", passName);
        _playButton.Setup(CommonTexts.GetText("player_pass_buy_confirm_button"), SoundCatalogue.Se.Billing);
        _playButtonCostValueText.Value = price;
        _coinGuidLineButton.WhenTapped(() => RealMoneyPurchase.ShowGuidelines());
        _closeButton.SetSeEnabled(false);
        _closeButton.OnClickOnce.Subscribe(_ => Hide()).AddTo(this);
        Show();
    }
}

/// <summary>The button that leads from a locked reward to the premium track.</summary>
public sealed class BuyPremiumButton : CommonButton
{
    Text _price = null!;
    Node _gem = null!;

    /// <param name="popup">Closed when the button is tapped.</param>
    public void Show(PassOffer offer, BasePopup popup)
    {
        Node.Active = true;
        _gem.Active = offer.TakesGems;
        _price.Value = offer.Price;
        OnClickOnce.Subscribe(_ =>
        {
            popup.Hide();
            offer.Buy();
        }).AddTo(popup);
    }
}

/// <summary>Shows a reward of the premium track, with a button for buying the track.</summary>
public abstract class PremiumRewardPopup : ClosePopup
{
    Thumb _cellThumb = null!;
    Text _name = null!, _description = null!;
    BuyPremiumButton _buyPremiumButton = null!;

    public void Setup(ItemType type, int id, ThumbFrame frame, PassOffer offer)
    {
        _cellThumb.Setup(type, id, frame);
        _name.Value = RewardLookup.GetName(type, id);
        _description.Value = RewardLookup.GetDescription(type, id);
        _buyPremiumButton.Show(offer, this);
        Setup(useDefaultButtonSE: true);
    }
}

public sealed class UserLevelPassItemDetailPopup : PremiumRewardPopup;
