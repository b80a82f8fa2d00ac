namespace Ostra;

/// <summary>What stands for a reward that nothing is known about: no name, no picture, only how many there are.</summary>
public static class DefaultRewardTexts
{
    public static string GetName(ItemType type, int id) => "";

    /// <summary>Couriers and furniture come one at a time.</summary>
    public static string GetCountText(ItemType type, int id, int rarity, int count) =>
        type is ItemType.Character or ItemType.Furniture ? "" : $"x{count}";

    public static Sprite? GetIcon(ItemType type, int id) => null;
    public static int GetOwnedAmount(ItemType type, int id) => 0;
    public static int GetMaxAmount(ItemType type, int id) => 0;
}
