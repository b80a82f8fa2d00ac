using System.Globalization;

namespace Ostra.UI;

/// <summary>An upgrade item with a count below.</summary>
public abstract class QuantityThumbView : ItemThumbView
{
    protected Text _quantity = null!;

    protected void Show(ItemAmount item)
    {
        var id = int.TryParse(item.OptionId, CultureInfo.InvariantCulture, out var option) ? option : 1;
        Setup(item.Type, id, ThumbFrames.Of(item.Type, RewardLookup.GetRarity(item.Type, id)));
    }
}

/// <summary>How many of an item the player has, and how many are needed.</summary>
public sealed class RequiredItemThumbView : QuantityThumbView
{
    Color _quantityColor, _quantityLackColor;

    public void Setup(RequiredItemDTO required)
    {
        Show(required.ItemDto);
        _quantity.Value = $"{required.ItemDto.Amount}/{required.RequiredCount}";
        _quantity.Color = required.IsEnough ? _quantityColor : _quantityLackColor;
    }
}

/// <summary>How many of an item are going to be used up.</summary>
public sealed class UseItemThumbView : QuantityThumbView
{
    public void Setup(UseItemDto use)
    {
        Show(use.ItemDto);
        _quantity.Value = $"x{use.UseCount}";
    }
}
