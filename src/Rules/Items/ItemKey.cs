namespace Ostra;

/// <summary>Identifies an item, without an amount. Its text form is stored and parsed again.</summary>
public readonly record struct ItemKey(ItemType Type, string OptionId = "")
{
    public override string ToString() => string.IsNullOrEmpty(OptionId) ? $"{Type}" : $"{Type}_{OptionId}";

    /// <exception cref="ArgumentException">The text is not a valid key.</exception>
    public static ItemKey Parse(string text) => text.Split('_') switch
    {
        [var type] => new(EnumText.Parse<ItemType>(type)),
        [var type, var option] => new(EnumText.Parse<ItemType>(type), option),
        _ => throw new ArgumentException("Invalid ItemKey string:" + text),
    };
}
