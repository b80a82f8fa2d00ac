namespace Ostra.InGame;

/// <summary>Numbers that tune the puzzle battle, by key.</summary>
public static class InGameParameter
{
    /// <param name="quiet">A missing key is no mistake.</param>
    public static float Get(string key, float fallback, bool quiet = false)
    {
        foreach (var row in DataContainers.Instance.Ingame.ParameterIngameList ?? [])
            if (row.Keyword == key) return (float)row.Number;
        if (!quiet)
            Log.Error("[InGameParameter] パラメータがインゲームマスタに設定されていないため、デフォルト値を使用します。 "
                + $"key={key}, value={fallback} (not in the battle's table, so the default holds)");
        return fallback;
    }
}
