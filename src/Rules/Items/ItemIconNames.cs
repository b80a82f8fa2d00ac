namespace Ostra;

/// <summary>The middle of the names of icon files. Some have a place for the id.</summary>
public static class ItemIconNames
{
    public static string Get(ItemType type)
    {
        var name = ItemKind.Of(type).Icon;
        if (name == "" && type != ItemType.None) Log.Error($"ItemType is null. ItemType : {(int)type}");
        return name;
    }
}
