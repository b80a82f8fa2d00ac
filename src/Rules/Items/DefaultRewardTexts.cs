namespace Ostra;

/// <summary>Placeholders for a reward that nothing is known about: no name, no picture, only the count.</summary>
public static class DefaultRewardTexts
{
    public static string GetName(ItemType type, int id) => "";

    /// <summary>Empty for couriers and furniture, which come one at a time.</summary>
    public static string GetCountText(ItemType type, int id, int rarity, int count) =>
        type is ItemType.Character or ItemType.Furniture ? "" : $"x{count}";

    public static Sprite? GetIcon(ItemType type, int id) => null;
    public static int GetOwnedAmount(ItemType type, int id) => 0;
    public static int GetMaxAmount(ItemType type, int id) => 0;
}
