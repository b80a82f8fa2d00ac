namespace Ostra.InGame;

/// <summary>Some skills of the skill deck grow with the player's collection.</summary>
static class Possessions
{
    public static int Count(int kind)
    {
        var player = DataContainers.Instance.PlayerData;
        return kind switch
        {
            1 => player.PlayerCharacterInventoryList.Count,
            2 => player.PlayerSupportCardInventoryList.Count,
            3 => player.PlayerEmblemList.Count,
            _ => 0,
        };
    }
}
