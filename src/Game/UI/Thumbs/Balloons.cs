using System.Globalization;

namespace Ostra.UI;

/// <summary>A speech balloon with an icon.</summary>
public sealed class Balloon : Component
{
    Image _icon = null!;
    Image? _background;

    public void Setup(Sprite? icon, Sprite? background)
    {
        _icon.Sprite = icon;
        if (_background is not null) _background.Sprite = background;
    }
}

/// <summary>A speech balloon with an icon and a number.</summary>
public sealed class CountableBalloon : Component
{
    Text _countView = null!;
    Balloon _balloon = null!;

    public void Setup(Sprite? icon, Sprite? background, int count, string format)
    {
        _countView.Value = string.Format(CultureInfo.CurrentCulture, format, count);
        _balloon.Setup(icon, background);
    }
}

/// <summary>A speech balloon that shows an item and its amount.</summary>
public sealed class ItemBalloon : Component
{
    CountableBalloon _countableBalloon = null!;

    public void Setup(ItemType itemType, int itemId, int count) =>
        _countableBalloon.Setup(ResourceLoader.LoadItemThumbSprite(itemType, itemId), null, count, "x{0}");
}
