using System.Globalization;

namespace Ostra;

/// <summary>Reads and writes lists of items as text, in the form in which payments and settings store them: "type.id.amount,type.id.amount".</summary>
public static class StoredItems
{
    public static string Write(IEnumerable<PatternEntity> items) => string.Join(',',
        items.Select(item => string.Create(CultureInfo.InvariantCulture, $"{item.ItemType}.{item.ItemId}.{item.ItemVal}")));

    public static List<PatternEntity> Read(string text)
    {
        return [.. text.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(ReadItem)];

        static PatternEntity ReadItem(string item)
        {
            var numbers = item.Split('.').Select(number => int.Parse(number, CultureInfo.InvariantCulture)).ToArray();
            return new() { ItemType = numbers[0], ItemId = numbers[1], ItemVal = numbers[2] };
        }
    }
}
