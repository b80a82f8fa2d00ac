namespace Engine;

/// <summary>Copies the visible state of a component to another one, but not its subscriptions.</summary>
static class ComponentCopier
{
    public static void Copy(Component from, Component to)
    {
        if (from is Visual fromVisual && to is Visual toVisual) CopyVisual(fromVisual, toVisual);
        if (from is Control fromControl && to is Control toControl) toControl.Interactable = fromControl.Interactable;
        switch (from, to)
        {
            case (CanvasGroup a, CanvasGroup b):
                b.Alpha = a.Alpha;
                b.Interactable = a.Interactable;
                b.Blocks = a.Blocks;
                break;
            case (SortGroup a, SortGroup b):
                b.SortLayer = a.SortLayer;
                b.Order = a.Order;
                break;
            case (SpriteMask a, SpriteMask b):
                b.Sprite = a.Sprite;
                b.Size = a.Size;
                break;
            case (HitBox a, HitBox b):
                b.Center = a.Center;
                b.Size = a.Size;
                break;
            case (Toggle a, Toggle b):
                b.SetSilently(a.On);
                break;
            case (Slider a, Slider b):
                b.Max = a.Max;
                b.Value = a.Value;
                break;
        }
    }

    static void CopyVisual(Visual from, Visual to)
    {
        switch (from, to)
        {
            case (Text a, Text b):
                b.Style = a.Style;
                b.Value = a.Value;
                b.Align = a.Align;
                b.Overflow = a.Overflow;
                if (a is WorldText line && b is WorldText copy) copy.Size = line.Size;
                break;
            case (Image { Sprite: { } sprite } a, Image b):
                b.Sprite = sprite;
                b.Mode = a.Mode;
                b.Stretch = a.Stretch;
                b.Fill = a.Fill;
                b.TakesTaps = a.TakesTaps;
                b.HitByOutline = a.HitByOutline;
                break;
            case (Picture a, Picture b):
                b.Sprite = a.Sprite;
                b.Size = a.Size;
                break;
            case (RawImage a, RawImage b):
                b.Texture = a.Texture;
                break;
        }
        to.Color = from.Color;
        to.Material = from.Material;
        to.SortLayer = from.SortLayer;
        to.Order = from.Order;
        to.Mask = from.Mask;
    }
}
