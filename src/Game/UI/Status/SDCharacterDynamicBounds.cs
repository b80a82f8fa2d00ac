namespace Ostra.UI;

/// <summary>The box around a small figure, which is put together from many pictures.</summary>
public sealed class SDCharacterDynamicBounds : Component
{
    public Bounds DynamicBounds { get; private set; }

    /// <summary>Hidden parts don't count.</summary>
    public void AdjustBoundsFromSprite() =>
        DynamicBounds = Node.All<Picture>().Select(picture => picture.Bounds).Aggregate((Bounds?)null, (whole, part) => whole?.With(part) ?? part) ?? default;
}
