namespace Ostra.InGame;

/// <summary>Numbers that tune the puzzle battle, by key.</summary>
public static class InGameParameter
{
    /// <param name="quiet">Whether the key is optional, so that no error is logged if it is missing.</param>
    public static float Get(string key, float fallback, bool quiet = false)
    {
        foreach (var row in DataContainers.Instance.Ingame.ParameterIngameList ?? [])
            if (row.Keyword == key) return (float)row.Number;
        if (!quiet)
            Log.Error("[InGameParameter] パラメータがインゲームマスタに設定されていないため、デフォルト値を使用します。 "
                + $"key={key}, value={fallback} (missing in the master data, so the default is used)");
        return fallback;
    }
}
