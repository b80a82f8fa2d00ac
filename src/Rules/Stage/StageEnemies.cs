using Ostra.InGame;
using Ostra.InGame.Define.Parameter;
using static Ostra.NumberText;

namespace Ostra;

/// <summary>
/// Reads up to three enemies from a stage detail, each from fifteen columns. For a normal enemy, these are three targets with
/// five columns each. For a boss, the same columns contain other values, which don't match the column names.
/// </summary>
public static class StageEnemies
{
    const string EmptySlot = "0";

    public static List<IEnemyParameter> Of(StageDetailEntity detail)
    {
        var enemies = new List<IEnemyParameter>();
        if (detail.Enemy1Type != EmptySlot)
            enemies.Add(Build(detail.Enemy1Type, detail.Enemy1CharaUniqId, detail.Enemy1SkillId, detail.Enemy1SkillActivateTurnCount,
            [
                detail.Enemy1Target1Count, detail.Enemy1Target1PieceType, detail.Enemy1Target1PieceColor, detail.Enemy1Target1Gimmick,
                detail.Enemy1Target1PieceStatus,
                detail.Enemy1Target2Count, detail.Enemy1Target2PieceType, detail.Enemy1Target2PieceColor, detail.Enemy1Target2Gimmick,
                detail.Enemy1Target2PieceStatus,
                detail.Enemy1Target3Count, detail.Enemy1Target3PieceType, detail.Enemy1Target3PieceColor, detail.Enemy1Target3Gimmick,
                detail.Enemy1Target3PieceStatus,
            ]));
        if (detail.Enemy2Type != EmptySlot)
            enemies.Add(Build(detail.Enemy2Type, detail.Enemy2CharaUniqId, detail.Enemy2SkillId, detail.Enemy2SkillActivateTurnCount,
            [
                detail.Enemy2Target1Count, detail.Enemy2Target1PieceType, detail.Enemy2Target1PieceColor, detail.Enemy2Target1Gimmick,
                detail.Enemy2Target1PieceStatus,
                $"{detail.Enemy2Target2Count}", detail.Enemy2Target2PieceType, detail.Enemy2Target2PieceColor, detail.Enemy2Target2Gimmick,
                detail.Enemy2Target2PieceStatus,
                $"{detail.Enemy2Target3Count}", detail.Enemy2Target3PieceType, detail.Enemy2Target3PieceColor, detail.Enemy2Target3Gimmick,
                detail.Enemy2Target3PieceStatus,
            ]));
        if (detail.Enemy3Type != EmptySlot)
            enemies.Add(Build(detail.Enemy3Type, detail.Enemy3CharaUniqId, detail.Enemy3SkillId, detail.Enemy3SkillActivateTurnCount,
            [
                detail.Enemy3Target1Count, detail.Enemy3Target1PieceType, detail.Enemy3Target1PieceColor, detail.Enemy3Target1Gimmick,
                detail.Enemy3Target1PieceStatus,
                $"{detail.Enemy3Target2Count}", detail.Enemy3Target2PieceType, detail.Enemy3Target2PieceColor, detail.Enemy3Target2Gimmick,
                detail.Enemy3Target2PieceStatus,
                $"{detail.Enemy3Target3Count}", detail.Enemy3Target3PieceType, detail.Enemy3Target3PieceColor, detail.Enemy3Target3Gimmick,
                detail.Enemy3Target3PieceStatus,
            ]));
        return enemies;
    }

    /// <param name="values">Fifteen texts; "0" leaves a slot empty.</param>
    public static IEnemyParameter Build(string kind, int characterUniqId, int skillId, int turns, IReadOnlyList<string> values) =>
        Parse<EnemyKind>(kind) switch
        {
            EnemyKind.BossSub => new BossSubEnemyParameter(characterUniqId, skillId, turns),
            EnemyKind.Normal => new NormalEnemyParameter(characterUniqId, skillId,
                [.. new[] { 0, 5, 10 }.Where(at => values[at] != EmptySlot).Select(at => Target(values, at))], turns),
            var boss => new BossEnemyParameter(characterUniqId, skillId, boss, Int(values[0]),
                Pieces(values, 1, 3, 5), Pieces(values, 7, 9), turns, Real(values[11])),
        };

    static TargetPieceParameter Target(IReadOnlyList<string> values, int at)
    {
        var count = Int(values[at]);
        return count < 1 ? default : new(
            new(Parse<PieceColor>(values[at + 2]), Parse<PieceType>(values[at + 1])), count,
            Parse<GimmickType>(values[at + 3]), Parse<PieceStatusType>(values[at + 4]));
    }

    static IReadOnlyList<PieceData> Pieces(IReadOnlyList<string> values, params int[] places) =>
        [.. places.Where(at => values[at] != EmptySlot)
            .Select(at => new PieceData(Parse<PieceColor>(values[at + 1]), Parse<PieceType>(values[at])))];

    /// <summary>Parses a name or a number. Anything else gives the default value.</summary>
    static T Parse<T>(string text) where T : struct, Enum =>
        Enum.TryParse<T>(text, out var value) && Enum.IsDefined(value) ? value : default;
}
