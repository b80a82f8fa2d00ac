namespace Ostra;

/// <summary>The frame of a thumbnail shows how precious the item is. The number is part of the file names of its pictures.</summary>
public enum ThumbFrame { None = 0, Silver = 1, Gold = 2, Rainbow = 3, Purple = 4, Red = 5, Aqua = 6 }

public static class ThumbFrames
{
    /// <param name="rarity">The number of stars, for types that have them. It is also the number of the frame.</param>
    public static ThumbFrame Of(ItemType type, int rarity) => ItemKind.Of(type) switch
    {
        { Stars: 0 } plain => plain.Frame,
        { Stars: var most } => rarity >= 1 && rarity <= most ? (ThumbFrame)rarity : ThumbFrame.None,
    };

    public static ThumbFrame Of(ItemType type) => ItemKind.Of(type).Frame;
}
