using Ostra.OutGame.Purchases;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Offers;

/// <summary>A poster with a courier and a painted title. It takes no taps before it hangs still.</summary>
public abstract class OfferPopup : BasePopup
{
    const string Silent = "0";

    /// <summary>Posters in the order of the colours; the first one is for offers without a courier of their own.</summary>
    Sprite[] _posters = [];
    Image _poster = null!, _realCharaImage = null!, _realCharaShadowImages = null!, _title = null!;
    /// <summary>Who praises what is nobody's own.</summary>
    int _generalChara = 5;
    ShopAppealItemThumbView[] _shopItemThumbViews = [];
    protected CommonButton _closeButton = null!;

    public override IButtonInput? YesButtonInput => null;
    public override IButtonInput CloseButtonInput => _closeButton;
    protected bool IsInputEnabled { get; set; }

    public abstract void Setup(ShopAppealModel offer);

    /// <summary>Each kind of offer has a popup of its own.</summary>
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

    /// <summary>For an offer that comes by itself. It is noted, so that it doesn't come again too soon.</summary>
    /// <returns>When the player has closed it.</returns>
    public static async Task ShowAsync(ShopAppealModel offer, CancellationToken life)
    {
        var closed = Open(offer).OnClose.FirstOrDefaultAsync(Unit.Default, life);
        EventBus.Instance.Publish(new ShopAppealShownAction(offer.Kind == ShopAppealKind.ShopCurrency, offer.TargetId));
        await closed;
    }

    /// <param name="look">The courier's picture, where it isn't the usual one.</param>
    protected void Hang(string title, int courier, PieceColor color, string voice, Sprite? look = null)
    {
        _title.Sprite = ResourceLoader.LoadSpriteByPath(title);
        _poster.Sprite = _posters[courier > 0 && (int)color < _posters.Length ? (int)color : 0];
        _realCharaImage.Sprite = _realCharaShadowImages.Sprite = look
            ?? ResourceLoader.LoadCharacterRealSprite(courier > 0 ? courier : _generalChara, look: false, ResourceLoader.Smiling);
        if (FindPose(ResourceLoader.GetCharacterKey(courier)) is { } tuned)
        {
            tuned.Pose.Apply(_realCharaImage.Box);
            tuned.Pose.Apply(_realCharaShadowImages.Box, tuned.Shadow ?? default);
        }
        Bind(_closeButton, Hide);
        OnShowAnimeEnd.Take(1).Subscribe(_ => IsInputEnabled = true).AddTo(this);
        if (voice != Silent) AudioMixerOperator.Instance.PlayOneShot("VOICE_1", "Audio/Voice/" + voice, false);
        // Its own key closes it, and only later.
        Setup(useDefaultButtonSE: false);
    }

    /// <summary>How the courier stands there, if that was tuned by hand, and how far off the shadow lies.</summary>
    protected virtual (PicturePose Pose, Vector3? Shadow)? FindPose(string courier) =>
        ResourceLoader.LoadViewSetting<ShopAppealPopupViewSetting>(courier) is { } tuned
            ? (new(tuned.ShopAppealRealCharaPosition, tuned.ShopAppealRealCharaRotation, tuned.ShopAppealRealCharaScale),
                CommonViewSettings.Find()?.ShopAppealRealCharaShadowPositionDiff) : null;

    /// <param name="last">What comes on top of the others.</param>
    protected void ShowItems(IEnumerable<ShopAppealItemDto> items, ItemType last = ItemType.OstraCoin)
    {
        var ordered = items.OrderBy(item => item.ItemType == last).ToList();
        _shopItemThumbViews.Fill(ordered, (view, item) => view.Setup(item));
    }

    protected void Bind(CommonButton button, Action tapped) =>
        button.WhenTapped(tapped, canAnswer: () => IsInputEnabled);

    /// <summary>There the pack is opened at once.</summary>
    protected void LeadToMarket(CommonButton button, ShopAppealModel offer)
    {
        button.Setup(SoundCatalogue.Se.Collect);
        Bind(button, () =>
        {
            IsInputEnabled = false;
            SceneNavigator.ChangeScene(new ShopSceneContext(offer.ContentLayout, offer.TargetId, true));
        });
    }

    /// <summary>Sells the pack right here.</summary>
    protected async Task BuyAsync(ShopAppealModel offer, AnalyticsPackPurchaseType place)
    {
        if (!await PackPurchase.RunAsync(offer.TargetId, place)) return;
        Hide();
        PackPurchase.Thank(ShopPackMasterAPI.GetPack(offer.TargetId)?.Name ?? "",
            [.. offer.Items.Select(item => (RewardLookup.BuildDisplayRecord(item.ItemType, item.OptionId.ToInt()), item.Amount))]);
    }

    protected void LeadToGuidelines(CommonButton button)
    {
        button.SetSeEnabled(false);
        Bind(button, PurchaseFlow.ShowGuidelines);
    }
}
