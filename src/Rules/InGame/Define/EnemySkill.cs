namespace Ostra.InGame.Define.Parameter;

/// <summary>What an enemy does when its turn comes.</summary>
public sealed record EnemySkill(EnemySkillKind Kind, string Name, string Description)
{
    public static readonly EnemySkill None = new(EnemySkillKind.None, "", "");
}
