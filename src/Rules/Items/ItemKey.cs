namespace Ostra;

/// <summary>Which thing, whatever its number. Its text is stored and read back.</summary>
public readonly record struct ItemKey(ItemType Type, string OptionId = "")
{
    public override string ToString() => string.IsNullOrEmpty(OptionId) ? $"{Type}" : $"{Type}_{OptionId}";

    /// <exception cref="ArgumentException">The text is no key.</exception>
    public static ItemKey Parse(string text) => text.Split('_') switch
    {
        [var type] => new(EnumText.Parse<ItemType>(type)),
        [var type, var option] => new(EnumText.Parse<ItemType>(type), option),
        _ => throw new ArgumentException("Invalid ItemKey string:" + text),
    };
}
