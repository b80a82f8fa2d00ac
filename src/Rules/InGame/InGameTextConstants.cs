namespace Ostra.InGame;

/// <summary>Wording of the puzzle battle that comes with the master data, by key.</summary>
public static class InGameTextConstants
{
    public static string Get(string key, string fallback = "") => DataContainers.Instance.Ingame.WordIngameList.Find(key, fallback);
}
