namespace Ostra.InGame;

/// <summary>A unit and its skill, as views show them.</summary>
public record struct BattleCharacterInfo
{
    public BattleCharacterInfo(
        int characterUniqId, int skillId, string skillName, string skillDescription, int skillChargeCount, bool isEnemy, EnemyKind kind)
    {
        CharacterUniqId = characterUniqId;
        SkillId = skillId;
        SkillName = skillName;
        SkillDescription = skillDescription;
        SkillChargeCount = skillChargeCount;
        IsEnemy = isEnemy;
        Kind = kind;
    }

    public int SkillId { get; set; }
    public int CharacterUniqId { get; }
    /// <summary>For an enemy, the turns between two attacks; for a character, the pieces that fill its gauge.</summary>
    public int SkillChargeCount { get; }
    public bool IsEnemy { get; }
    public EnemyKind Kind { get; }
    public string SkillName { get; set; }
    public string SkillDescription { get; }
}
