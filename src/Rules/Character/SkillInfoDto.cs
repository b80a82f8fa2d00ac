using Ostra.InGame;

namespace Ostra;

/// <summary>A courier's skill as screens show it. In battle it also counts the remaining uses.</summary>
public sealed class SkillInfoDto
{
    public string Name { get; set; } = "";
    public int Level { get; set; }
    public int MaxLevel { get; set; }
    /// <summary>Pieces that fill the gauge.</summary>
    public int ChargeCount { get; set; }
    public string Description { get; set; } = "";
    public bool UsesLimit { get; set; }
    public int RemainingUses { get; set; }
    public SkillPieceEnemyEffect SpecialType { get; set; }
    public int SpecialValue { get; set; }
}
