namespace Ostra.InGame;

/// <summary>Some skills of the skill deck grow with the player's collection.</summary>
static class Possessions
{
    public static int Count(int kind) => kind switch
    {
        1 => CharacterAPI.Count(),
        2 => SupportCardAPI.GetAll().Count,
        3 => EmblemAPI.Count(),
        _ => 0,
    };
}
