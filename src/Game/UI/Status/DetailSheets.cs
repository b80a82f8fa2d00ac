namespace Ostra.UI;

/// <summary>Shows the details of couriers and keepsakes that the game presents, for example in an announcement.</summary>
public static class DetailSheets
{
    const string Character = "Prefab/Common/Info/CharacterDetail", Card = "Prefab/Common/Info/SupportCardDetail";

    public static void Add(CharacterSummaryDto item, Node parent)
    {
        if (item.ItemType == ItemType.Character) ResourceLoader.LoadTemplate(Character)?.Create<CharacterDetailView>(parent).Setup(item);
        else if (item.ItemType == ItemType.SupportCard)
            ResourceLoader.LoadTemplate(Card)?.Create<SupportCardDetailView>(parent).Setup(item);
    }
}
