namespace Ostra.UI;

/// <summary>Opens the details of an item, for example after a long tap on its thumbnail.</summary>
public static class ItemDetails
{
    /// <param name="thumb">The thumbnail that was tapped; short explanations open beside it.</param>
    public static void Show(ItemType type, int id, ThumbFrame frame, Component thumb)
    {
        switch (type)
        {
            case ItemType.Character: Open<CharacterDetailPopup>().Setup(id); break;
            case ItemType.AnotherCostume: Open<CharacterDetailPopup>().SetupFromAnotherCostumeId(id); break;
            case ItemType.SupportCard: Open<SupportCardDetailPopup>().Setup(id); break;
            case ItemType.Emblem: Open<EmblemDetailPopup>().Setup(id); break;
            default: Open<ItemDetailPanelPopup>().Setup(type, id, frame, thumb); break;
        }
    }

    /// <summary>Opens the page of a courier or keepsake that the player owns, over the current screen.</summary>
    public static void ShowOwned(ItemType type, int uniqId)
    {
        if (uniqId > 0)
            SceneNavigator.OpenDeepLink(type == ItemType.Character
                ? SceneNames.OutGameCharacterDetail : SceneNames.OutGameSupportCardDetail, $"{uniqId}");
    }

    static T Open<T>() where T : BasePopup => AppServices.PopupProvider.Provide<T>();
}
