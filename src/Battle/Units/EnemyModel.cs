namespace Ostra.InGame;

/// <summary>One enemy of the running stage.</summary>
public sealed class EnemyModel(int index, IEnemyParameter parameter) : IBattleUnit
{
    public int Index => index;
    public EnemyKind Kind => parameter.Type;
    public BattleCharacterInfo Info { get; } =
        new(parameter.CharacterUniqId, 0, "", "", parameter.SkillActivateCount, true, parameter.Type);
}
