namespace Ostra;

/// <summary>The middle part of the file names of icons. Some contain a placeholder for the id.</summary>
public static class ItemIconNames
{
    public static string Get(ItemType type)
    {
        var name = ItemKind.Of(type).Icon;
        if (name == "" && type != ItemType.None) Log.Error($"ItemType is null. ItemType : {(int)type}");
        return name;
    }
}
