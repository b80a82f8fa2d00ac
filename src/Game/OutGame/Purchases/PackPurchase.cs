using Ostra.Stores;

namespace Ostra.OutGame.Purchases;

/// <summary>A pack for real money, wherever it is sold, and what follows on any pack.</summary>
public static class PackPurchase
{
    /// <returns>Whether the player has bought it.</returns>
    public static async Task<bool> RunAsync(int packId, AnalyticsPackPurchaseType place)
    {
        var isOffer = place != AnalyticsPackPurchaseType.Shop;
        if (!await PurchaseFlow.RunAsync(() => ShopStore.Instance.PurchasePackAsync(packId, isOffer))) return false;
        Analytics.PurchaseIapPack(packId, place);
        return true;
    }

    public static void Thank(string name, IReadOnlyList<(ThumbnailDto Thumbnail, int Amount)> contents)
    {
        // What the goods have opened by themselves comes after.
        var isFirst = !PopupProvider.Instance.InvisualizePopupGroup(out var others);
        var thanks = AppServices.PopupProvider.Provide<ShopIapPackBuyCompletePopup>();
        thanks.Setup(name, contents);
        if (!isFirst) thanks.OnClose.Subscribe(_ => PopupProvider.Instance.VisualizeCurrentPopupGroup(others)).AddTo(thanks);
        Introduce(contents, thanks);
    }

    /// <summary>A new outfit has its entrance with the voice that came along, and first voices are explained as soon as the thanks are read.</summary>
    public static void Introduce(IReadOnlyList<(ThumbnailDto Thumbnail, int Amount)> contents, BasePopup thanks)
    {
        if (contents.Any(content => content.Thumbnail.ItemType is ItemType.VoicePack or ItemType.SkillVoice or ItemType.HideoutVoice))
            thanks.OnClose.Subscribe(_ => TutorialStore.Instance.ShowTutorialIfNew(TutorialType.VoicePackTutorial)).AddTo(thanks);
        if (Find(ItemType.AnotherCostume) is > 0 and var outfit)
            EventBus.Instance.Publish(new RequestCharacterAnotherCostumeEffectAction(outfit,
                VoicePackMasterAPI.Find(Find(ItemType.VoicePack))?.SkillVoiceId ?? Find(ItemType.SkillVoice)));

        int Find(ItemType type) => contents.FirstOrDefault(content => content.Thumbnail.ItemType == type).Thumbnail?.ItemId ?? 0;
    }
}
