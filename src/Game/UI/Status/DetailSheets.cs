namespace Ostra.UI;

/// <summary>Sheets about couriers and keepsakes that are advertised somewhere.</summary>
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
