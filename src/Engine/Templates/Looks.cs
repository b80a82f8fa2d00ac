namespace Engine;

/// <summary>Copies the visible state of a component to another one, but not its subscriptions.</summary>
static class Looks
{
    public static void Copy(Component from, Component to)
    {
        if (from is Visual seen && to is Visual other)
        {
            if (from is Text words && to is Text text)
            {
                text.Style = words.Style;
                text.Value = words.Value;
                text.Align = words.Align;
                text.Overflow = words.Overflow;
            }
            if (from is WorldText line && to is WorldText lineCopy) lineCopy.Size = line.Size;
            if (from is Image { Sprite: { } sprite } image && to is Image copy)
            {
                copy.Sprite = sprite;
                copy.Mode = image.Mode;
                copy.Stretch = image.Stretch;
                copy.Fill = image.Fill;
                copy.TakesTaps = image.TakesTaps;
                copy.HitByOutline = image.HitByOutline;
            }
            if (from is Picture picture && to is Picture pictureCopy)
            {
                pictureCopy.Sprite = picture.Sprite;
                pictureCopy.Size = picture.Size;
            }
            if (from is RawImage raw && to is RawImage rawCopy) rawCopy.Texture = raw.Texture;
            other.Color = seen.Color;
            other.Material = seen.Material;
            other.SortLayer = seen.SortLayer;
            other.Order = seen.Order;
            other.Mask = seen.Mask;
        }
        switch (from, to)
        {
            case (CanvasGroup a, CanvasGroup b): (b.Alpha, b.Interactable, b.Blocks) = (a.Alpha, a.Interactable, a.Blocks); break;
            case (SortGroup a, SortGroup b): (b.SortLayer, b.Order) = (a.SortLayer, a.Order); break;
            case (SpriteMask a, SpriteMask b): (b.Sprite, b.Size) = (a.Sprite, a.Size); break;
            case (HitBox a, HitBox b): (b.Center, b.Size) = (a.Center, a.Size); break;
            case (Toggle a, Toggle b): b.SetSilently(a.On); break;
            case (Slider a, Slider b): (b.Max, b.Value) = (a.Max, a.Value); break;
            case (Control a, Control b): b.Interactable = a.Interactable; break;
        }
    }
}
