namespace Ostra;

/// <summary>
/// Identifies an occasion on which the backend grants something, so that a repeated request grants nothing more.
/// For occasions that recur, the request also contains a count or the date.
/// </summary>
public sealed class RewardKey(string detail, RewardSource source, ItemAmount item)
{
    public RewardSource Source { get; } = source;
    public ItemAmount Item { get; } = item;
    public string KeyText { get; } = $"{source}_{item.Type}{(string.IsNullOrEmpty(item.OptionId) ? "" : "_" + item.OptionId)}_{detail}";

    /// <summary>The text under which the requests for this key are counted.</summary>
    public string CountKeyText => KeyText;

    /// <summary>Restores a key from its stored text.</summary>
    public static RewardKey Restore(string keyText, RewardSource source, ItemAmount item)
    {
        var empty = new RewardKey("", source, item).KeyText;
        return new(keyText.StartsWith(empty, StringComparison.Ordinal) ? keyText[empty.Length..] : keyText, source, item);
    }

    public ItemType ItemType => Item.Type;
    public string OptionId => Item.OptionId;
}
