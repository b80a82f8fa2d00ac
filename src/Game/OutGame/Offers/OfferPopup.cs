using Ostra.OutGame.Purchases;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Offers;

/// <summary>An offer in the form of a poster, with a courier and a painted title. It ignores taps until its opening animation has ended.</summary>
public abstract class OfferPopup : BasePopup
{
    const string NoVoice = "0";

    /// <summary>The backgrounds, in the order of <see cref="PieceColor"/>. The first one is for offers without a courier of their own.</summary>
    Sprite[] _posters = [];
    Image _poster = null!, _realCharaImage = null!, _realCharaShadowImages = null!, _title = null!;
    /// <summary>The courier on offers that have none of their own.</summary>
    int _generalChara = 5;
    ShopAppealItemThumbView[] _shopItemThumbViews = [];
    protected CommonButton _closeButton = null!;

    public override IButtonInput? YesButtonInput => null;
    public override IButtonInput CloseButtonInput => _closeButton;
    protected bool IsInputEnabled { get; set; }

    public abstract void Setup(ShopAppealModel offer);

    /// <summary>Opens the popup for this kind of offer.</summary>
    public static OfferPopup Open(ShopAppealModel offer)
    {
        var popups = AppServices.PopupProvider;
        OfferPopup popup = offer.Kind switch
        {
            ShopAppealKind.ShopPackPartsBox => popups.Provide<PartsBoxAppealPopup>(),
            ShopAppealKind.ShopPackGachaGetChara => popups.Provide<ShopPickupCharaPopup>(),
            ShopAppealKind.ShopPackGachaGetSkinVoiceChara => popups.Provide<VoicePackAppealPopup>(),
            _ => popups.Provide<ShopAppealPopup>(),
        };
        popup.Setup(offer);
        return popup;
    }

    /// <summary>Shows an offer that the player hasn't asked for, and records it, so that it isn't repeated too soon.</summary>
    /// <returns>Completes when the player has closed it.</returns>
    public static async Task ShowAsync(ShopAppealModel offer, CancellationToken life)
    {
        var closed = Open(offer).OnClose.FirstOrDefaultAsync(Unit.Default, life);
        EventBus.Instance.Publish(new ShopAppealShownAction(offer.Kind == ShopAppealKind.ShopCurrency, offer.TargetId));
        await closed;
    }

    /// <param name="look">The courier's picture, if it isn't the usual one.</param>
    protected void ShowPoster(string title, int courier, PieceColor color, string voice, Sprite? look = null)
    {
        _title.Sprite = ResourceLoader.LoadSpriteByPath(title);
        var hasOwnPoster = courier > 0 && (int)color < _posters.Length;
        _poster.Sprite = _posters[hasOwnPoster ? (int)color : 0];
        look ??= ResourceLoader.LoadCharacterRealSprite(courier > 0 ? courier : _generalChara, look: false, ResourceLoader.Smiling);
        _realCharaImage.Sprite = _realCharaShadowImages.Sprite = look;
        if (FindPose(ResourceLoader.GetCharacterKey(courier)) is { } tuned)
        {
            tuned.Pose.Apply(_realCharaImage.Box);
            tuned.Pose.Apply(_realCharaShadowImages.Box, tuned.Shadow ?? default);
        }
        Bind(_closeButton, Hide);
        OnShowAnimeEnd.Take(1).Subscribe(_ => IsInputEnabled = true).AddTo(this);
        if (voice != NoVoice) AudioMixerOperator.Instance.PlayOneShot(SoundCatalogue.Group.Voice.Voice1, SoundCatalogue.Voice.Root + voice, false);
        // This doesn't wire the close button, as YesButtonInput is null. Bind did, so that it ignores taps during the opening animation.
        Setup(useDefaultButtonSE: false);
    }

    /// <summary>Returns the courier's pose and the offset of the shadow, if they were tuned for this courier.</summary>
    protected virtual (PicturePose Pose, Vector3? Shadow)? FindPose(string courier)
    {
        if (ResourceLoader.LoadViewSetting<ShopAppealPopupViewSetting>(courier) is not { } tuned) return null;
        return (new(tuned.ShopAppealRealCharaPosition, tuned.ShopAppealRealCharaRotation, tuned.ShopAppealRealCharaScale),
            CommonViewSettings.Find()?.ShopAppealRealCharaShadowPositionDiff);
    }

    /// <param name="last">The type of the item that is shown last.</param>
    protected void ShowItems(IEnumerable<ShopAppealItemDto> items, ItemType last = ItemType.OstraCoin)
    {
        var ordered = items.OrderBy(item => item.ItemType == last).ToList();
        _shopItemThumbViews.Fill(ordered, (view, item) => view.Setup(item));
    }

    protected void Bind(CommonButton button, Action tapped) =>
        button.WhenTapped(tapped, canAnswer: () => IsInputEnabled);

    /// <summary>Lets the button open the shop, with the pack already selected.</summary>
    protected void BindShopLink(CommonButton button, ShopAppealModel offer)
    {
        button.Setup(SoundCatalogue.Se.Collect);
        Bind(button, () =>
        {
            IsInputEnabled = false;
            SceneNavigator.ChangeScene(new ShopSceneContext(offer.ContentLayout, offer.TargetId, true));
        });
    }

    /// <summary>Sells the pack, closes the popup and thanks the player.</summary>
    protected async Task BuyAsync(ShopAppealModel offer, AnalyticsPackPurchaseType place)
    {
        if (!await RealMoneyPurchase.BuyPackAsync(offer.TargetId, place)) return;
        Hide();
        BoughtPackPresentation.Show(ShopPackMasterAPI.GetPack(offer.TargetId)?.Name ?? "",
            [.. offer.Items.Select(item => (RewardLookup.BuildDisplayRecord(item.ItemType, item.OptionId.ToInt()), item.Amount))]);
    }

    protected void BindGuidelinesLink(CommonButton button)
    {
        button.SetSeEnabled(false);
        Bind(button, RealMoneyPurchase.ShowGuidelines);
    }
}
