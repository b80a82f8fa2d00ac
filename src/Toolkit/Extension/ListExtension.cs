namespace Shared.Extension;

/// <summary>
/// Random draws and shuffles. Battles must be repeatable from their seed, so the number of random numbers that a method uses is part of its behaviour.
/// </summary>
public static class ListExtension
{
    /// <summary>Swaps each element in turn with one from anywhere in the list. Uses one random number for each.</summary>
    public static List<T> Shuffle<T>(this List<T> list)
    {
        for (var i = 0; i < list.Count; i++)
        {
            var j = Dice.Shared.Range(0, list.Count);
            (list[i], list[j]) = (list[j], list[i]);
        }
        return list;
    }

    public static T GetAtRandom<T>(this IReadOnlyList<T> list)
    {
        if (list.Count == 0) Log.Error("リストが空です！ (empty list)");
        return list[Dice.Shared.Range(0, list.Count)];
    }

    /// <summary>Draws an element and takes it out.</summary>
    public static T GetAndRemoveAtRandom<T>(this List<T> list)
    {
        var drawn = list.GetAtRandom();
        list.Remove(drawn);
        return drawn;
    }

    public static void AddToNotDuplicate<T>(this List<T> list, T item)
    {
        if (!list.Contains(item)) list.Add(item);
    }

    /// <summary>Keeps the first of each value.</summary>
    public static void RemoveDuplicate<T>(this List<T> list)
    {
        var seen = new HashSet<T>();
        list.RemoveAll(item => !seen.Add(item));
    }

    /// <summary>Returns the element at this index, and removes the first one that is equal to it.</summary>
    public static T GetAndRemove<T>(this List<T> list, int targetNo)
    {
        if (targetNo < 0 || targetNo >= list.Count)
            Log.Error($"リストの範囲を超えています！(ListCount : {list.Count}, No : {targetNo}) (beyond the list)");
        var item = list[targetNo];
        list.Remove(item);
        return item;
    }

    public static T Pop<T>(this List<T> list) => list.GetAndRemove(list.Count - 1);
    public static T Dequeue<T>(this List<T> list) => list.GetAndRemove(0);

    /// <summary>Returns elements from different random positions. They are drawn while the result is enumerated.</summary>
    public static IEnumerable<T> GetRandomUniques<T>(this List<T> list, int count)
    {
        foreach (var index in DrawIndexes(list.Count, count)) yield return list[index];
    }

    /// <summary>Returns different random indexes, in the order in which they were drawn.</summary>
    public static List<int> GetRandomIndexList<T>(this List<T> list, int count) => [.. DrawIndexes(list.Count, count)];

    /// <summary>Replaces the first element that is equal to the old value.</summary>
    public static void Replace<T>(this List<T> list, T oldValue, T newValue)
    {
        var index = list.IndexOf(oldValue);
        if (index >= 0) list[index] = newValue;
    }

    static IEnumerable<int> DrawIndexes(int length, int count)
    {
        var left = Enumerable.Range(0, length).ToList();
        for (var i = 0; i < count; i++)
        {
            var drawn = Dice.Shared.Range(0, left.Count);
            var index = left[drawn];
            left.RemoveAt(drawn);
            yield return index;
        }
    }
}
