namespace Ostra;

/// <summary>
/// Names one occasion on which the backend grants something. A request carries this text and its count, so that a
/// repeated request grants once and the next true occasion again.
/// </summary>
public sealed class RewardKey(string detail, RewardSource source, ItemAmount item)
{
    public RewardSource Source { get; } = source;
    public ItemAmount Item { get; } = item;
    public string KeyText { get; } = $"{source}_{item.Type}{(string.IsNullOrEmpty(item.OptionId) ? "" : "_" + item.OptionId)}_{detail}";

    /// <summary>Requests are counted under this text.</summary>
    public string CountKeyText => KeyText;

    /// <summary>From the text under which it was stored.</summary>
    public static RewardKey Restore(string keyText, RewardSource source, ItemAmount item)
    {
        var empty = new RewardKey("", source, item).KeyText;
        return new(keyText.StartsWith(empty, StringComparison.Ordinal) ? keyText[empty.Length..] : keyText, source, item);
    }

    public ItemType ItemType => Item.Type;
    public string OptionId => Item.OptionId;
}
