using Ostra.OutGame.Boosts;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Shop;

/// <summary>A pack in one of its two looks: for real money, or for what is earned in the game.</summary>
public sealed class ShopPackCellBaseView : ScrollableListView.AnimationCellView<ShopPackCell>
{
    ShopPackCellView _shopPackCellView = null!;
    ShopSetCellView _shopSetCellView = null!;

    public override void SetData(ShopPackCell? pack)
    {
        base.SetData(pack);
        if (pack is null) return;
        _shopPackCellView.Node.Active = pack.IsIapPack;
        _shopSetCellView.Node.Active = !pack.IsIapPack;
        if (pack.IsIapPack) _shopPackCellView.SetData(pack);
        else _shopSetCellView.SetData(pack);
    }
}

/// <summary>What both kinds of packs show: picture, name, contents, how many are left, and the button for buying.</summary>
public abstract class ShopPackLook : Component
{
    CommonButton _buyButton = null!, _shopPackThumbButton = null!;
    SlidingText _name = null!;
    Text _remainBuyCountText = null!;
    ShopPackThumbView _shopPackThumbView = null!;
    PackContentsView _itemRoot = null!;

    protected ShopPackCell? Pack { get; private set; }

    protected override void OnCreate()
    {
        _buyButton.WhenTapped(() => EventBus.Instance.Publish(new SelectShopPackAction(Pack!)), SoundCatalogue.Se.Collect);
        _shopPackThumbButton.OnTapLong.Subscribe(_ => AppServices.PopupProvider.Provide<ShopPackItemListPopup>()
            .Setup(Pack!.Name, Pack.Contents)).AddTo(this);
    }

    public virtual void SetData(ShopPackCell pack)
    {
        Pack = pack;
        _shopPackThumbView.Setup(pack.PackRarity, pack.IsAdReward);
        _name.Show(pack.Name);
        _remainBuyCountText.Value = ShopTexts.Remaining(ShopTexts.Pack, pack.MaxBuyableCount, pack.RemainingBuyCount, pack.ResetType);
        _itemRoot.Show(pack.Contents);
        _buyButton.SetInteractable(ShopPurchaseRules.CanSelect(pack));
    }
}

/// <summary>A pack for real money.</summary>
public sealed class ShopPackCellView : ShopPackLook
{
    Text _costItemValue = null!;
    Node _lockObj = null!;
    CommonButton _ratioButton = null!, _helpButton = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        _ratioButton.WhenTapped(() =>
            AppServices.PopupProvider.Provide<PartsBoxRewardRatioPopup>().Setup(Pack!.PickupLineups.Rates, Pack.PickupLineups.FixRates));
        _helpButton.WhenTapped(() => TrainingBoostInfoPopup.Open());
    }

    public override void SetData(ShopPackCell pack)
    {
        base.SetData(pack);
        _costItemValue.Value = pack.PriceLabel;
        _lockObj.Active = !pack.IsAvailable;
        _helpButton.Node.Active = pack.HasTrainingBoost;
        _ratioButton.Node.Active = pack.HasPartsGacha && pack.PickupLineups.Rates.Count > 0;
    }
}

/// <summary>A pack for gems, ostra or a video ad.</summary>
public sealed class ShopSetCellView : ShopPackLook
{
    Node _adBalloon = null!, _costItemArea = null!, _limitAtObj = null!, _watchCm = null!;
    Text _costItemType = null!, _costItemValue = null!, _limitAtText = null!;
    Image _costItemImage = null!;
    Color _costColor, _costLackColor;

    public override void SetData(ShopPackCell pack)
    {
        base.SetData(pack);
        _watchCm.Active = pack.IsAdReward;
        _adBalloon.Active = pack.IsAdReward;
        _costItemArea.Active = !pack.IsAdReward;
        _limitAtObj.Active = pack.HasTimeLimit;
        _limitAtText.Value = LocalizedText.Format("shop-pack-cell-view-limit-at", pack.TimeLeftText);
        if (pack.IsAdReward) return;
        _costItemType.Value = ShopTexts.Cost(ShopTexts.Pack, pack.CostKind);
        _costItemImage.Sprite = ResourceLoader.LoadGenericItemSprite(pack.CostKind, 0);
        _costItemValue.Value = $"{pack.CostValue:N0}";
        _costItemValue.Color = ShopPurchaseRules.CanPay(pack.CostKind, pack.CostValue) ? _costColor : _costLackColor;
    }
}

/// <summary>The picture of a pack.</summary>
public sealed class ShopPackThumbView : Thumb
{
    public void Setup(int packRarity, bool isAdvert) =>
        ApplySprites(isAdvert ? ResourceLoader.LoadShopPackSprite() : ResourceLoader.LoadItemPackSprite(packRarity),
            (ThumbFrame)packRarity);
}
