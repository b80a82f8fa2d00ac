using Ostra.Stores;

namespace Ostra.OutGame.Purchases;

/// <summary>Presents a pack to the player who has bought it: thanks them, and shows a new outfit and its voice.</summary>
public static class BoughtPackPresentation
{
    public static void Show(string name, IReadOnlyList<(ThumbnailDto Thumbnail, int Amount)> contents)
    {
        // The purchased items may have opened popups. Hide these until the player has closed the thanks.
        var isFirst = !PopupProvider.Instance.InvisualizePopupGroup(out var others);
        var thanks = AppServices.PopupProvider.Provide<ShopIapPackBuyCompletePopup>();
        thanks.Setup(name, contents);
        if (!isFirst) thanks.OnClose.Subscribe(_ => PopupProvider.Instance.VisualizeCurrentPopupGroup(others)).AddTo(thanks);
        ShowOutfit(contents, thanks);
    }

    /// <summary>Presents a new outfit, with the voice that came with it. If there are voices, they are explained after the thanks, but only once.</summary>
    public static void ShowOutfit(IReadOnlyList<(ThumbnailDto Thumbnail, int Amount)> contents, BasePopup thanks)
    {
        if (contents.Any(content => content.Thumbnail.ItemType is ItemType.VoicePack or ItemType.SkillVoice or ItemType.HideoutVoice))
            thanks.OnClose.Subscribe(_ => TutorialStore.Instance.ShowTutorialIfNew(TutorialType.VoicePackTutorial)).AddTo(thanks);
        var outfit = Find(ItemType.AnotherCostume);
        if (outfit < 1) return;
        var voice = VoicePackMasterAPI.Find(Find(ItemType.VoicePack))?.SkillVoiceId ?? Find(ItemType.SkillVoice);
        EventBus.Instance.Publish(new RequestCharacterAnotherCostumeEffectAction(outfit, voice));

        int Find(ItemType type) => contents.FirstOrDefault(content => content.Thumbnail.ItemType == type).Thumbnail?.ItemId ?? 0;
    }
}
