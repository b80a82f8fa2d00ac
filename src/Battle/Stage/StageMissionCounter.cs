using static Ostra.MissionKeys;

namespace Ostra.InGame;

/// <summary>What missions count of a battle itself: what was removed, used and beaten.</summary>
public static class StageMissionCounter
{
    public static void CountClear(int enemies, int bosses)
    {
        CountPieces();
        PlayerMissionAPI.AddProgressByKey(DefeatEnemy, 0, amount: enemies);
        if (bosses > 0) PlayerMissionAPI.AddProgressByKey(DefeatEnemy, 1, amount: bosses);
    }

    public static void CountPieces()
    {
        var score = ScoreModel.Instance;
        Add(RemovePiece, score.ColorRemoveCounts);
        Add(RemoveSpecialPiece, score.SpecialRemoveCounts);
        Add(RemoveObstaclePiece, score.PieceTypeRemoveCounts);
        Add(UseSkill, score.SkillUseCounts);
        PlayerMissionAPI.RaiseProgressTo(MaxComboPiece, score.MaxChain);
    }

    static void Add<T>(string key, IReadOnlyDictionary<T, int> counts)
    {
        foreach (var (kind, count) in counts)
            if (count > 0) PlayerMissionAPI.AddProgressByKey(key, Convert.ToInt32(kind), amount: count);
    }
}
