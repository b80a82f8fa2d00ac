/*
 * Supplies the texts of all tips in random order.
 */
namespace Ostra;

/// <summary>The tips under the loading bar.</summary>
public static class LoadingTextMasterAPI
{
    public static IReadOnlyList<TipsEntity> GetRows() => DataContainers.Instance.Outgame.TipsList.OrEmpty();

    public static List<string> GetShuffledTexts()
    {
        List<string> texts = [.. GetRows().Select(row => row.Text)];
        // Fisher-Yates shuffle: with 3 texts, places 2 and 1 are filled in turn from those not yet
        // placed.
        for (var left = texts.Count; left > 1; left--)
        {
            var place = Dice.Shared.Range(0, left);
            (texts[place], texts[left - 1]) = (texts[left - 1], texts[place]);
        }
        return texts;
    }
}
