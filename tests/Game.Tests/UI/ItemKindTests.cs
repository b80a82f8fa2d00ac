namespace Ostra.Tests;

public sealed class ItemKindTests : GameTest
{
    /// <summary>Some types have many items. Each type has one with one of these ids.</summary>
    static readonly int[] Ids = [0, 1, 101, 151, SkillDeckConverter.MakePartsId((SkillDeckPartsType)1, (SkillDeckPartsRarity)1)];

    /// <summary>Types that players never see as an item: they are only counted, or sent by post.</summary>
    static readonly ItemType[] Unseen = [ItemType.None, ItemType.StageClear, ItemType.StageAllClear, ItemType.RealGoods];

    /// <summary>Tells developers who add a type what is still missing.</summary>
    [Fact]
    public void Every_item_type_has_its_row_its_texts_and_its_picture_and_a_shop_section_if_it_is_sold()
    {
        EnterMap();
        var lacks = new List<string>();
        foreach (var type in Enum.GetValues<ItemType>().Except(Unseen))
        {
            if (ItemKind.Of(type).Type != type)
            {
                lacks.Add($"{type} has no row in ItemKind");
                continue;
            }
            if (!Ids.Any(id => RewardLookup.GetName(type, id).Length > 0)) lacks.Add($"{type} has no words: make_items.py");
            if (!Ids.Any(id => ResourceLoader.LoadItemThumbSprite(type, id) is not null))
                lacks.Add($"{type} has no picture: look/items/items.py draws it, make_paths.py lists it, its row in ItemKind names it");
        }
        foreach (var type in DataContainers.Instance.Outgame.ShopItemList!.Select(ware => (ItemType)ware.ItemType).Distinct())
            if (ItemKind.Of(type).ShopSection is null) lacks.Add($"{type} is sold, but lies on no shelf: its row in ItemKind says where");
        Assert.True(lacks.Count == 0, string.Join('\n', lacks));
    }
}
