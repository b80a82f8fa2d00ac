namespace Ostra.Common.API;

/// <summary>The shared level of all couriers of one colour. It rises with the sum of their levels, and adds to the power of each of them.</summary>
public static class GroupLevelAPI
{
    const int FirstLevel = 1;
    static readonly MasterIndex<GroupLevelUpScoreEntity, (int Color, int Level)> Scores = new(row => (row.PieceColorType, row.Level));

    static IReadOnlyList<GroupLevelExpEntity> GetGroupLevelEntities() => DataContainers.Instance.Outgame.GroupLevelExpList.OrEmpty();

    static IEnumerable<GroupLevelExpEntity> Open => GetGroupLevelEntities().Where(row => row.IsOpen());

    public static int GetCurrentGroupLevel(int totalCharacterLevel)
    {
        if (totalCharacterLevel == 0) return FirstLevel;
        return Open.LastOrDefault(row => row.NeedTotalLevel <= totalCharacterLevel)?.Level ?? FirstLevel;
    }

    public static int GetNeedTotalCharaLevel(int groupLevel) => Open.FirstOrDefault(row => row.Level == groupLevel)?.NeedTotalLevel ?? 0;
    public static int GetGroupLevelMax() => Open.Select(row => row.Level).DefaultIfEmpty(FirstLevel).Max();
    public static bool CheckGroupLevelMax(int groupLevel) => groupLevel >= GetGroupLevelMax();

    public static GroupLevelUpScoreEntity? GetGroupLevelUpScoreEntity(int pieceColorType, int groupLevel) =>
        Scores.Find(DataContainers.Instance.Outgame.GroupLevelUpScoreList, (pieceColorType, groupLevel));
}
