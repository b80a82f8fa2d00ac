using Engine;

namespace Shared.Extension;

/// <summary>Draws and shuffles that battles repeat from their seed: how often each draws is part of what it does.</summary>
public static class ListExtension
{
    /// <summary>Exchanges each element in turn with one from anywhere in the list. One draw for each.</summary>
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
        if (list.Count == 0) Log.Error("リストが空です！");
        return list[Dice.Shared.Range(0, list.Count)];
    }

    /// <summary>Draws an element and takes it out.</summary>
    public static T GetAndRemoveAtRandom<T>(this List<T> list)
    {
        var drawn = list.GetAtRandom();
        list.Remove(drawn);
        return drawn;
    }
}
