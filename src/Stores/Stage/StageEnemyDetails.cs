using Ostra.InGame.Define.Parameter;

namespace Ostra.Stores;

public static class StageEnemyDetails
{
    /// <summary>What a tap on an enemy in a stage's details shows.</summary>
    public static StageEnemyDto Of(IEnemyParameter enemy)
    {
        var boss = enemy as BossEnemyParameter;
        return new(CharacterMasterAPI.GetCharacterEntity(enemy.CharacterUniqId), enemy.SkillParameter, enemy.PassiveSkillParameter,
            enemy.Type, boss?.Hp ?? 0,
            (enemy as NormalEnemyParameter)?.TargetPieceParameters ?? [], boss?.WeakPieces ?? [], boss?.VoidPieces ?? []);
    }
}
