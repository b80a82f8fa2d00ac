using Ostra.Common.API;
using Shared.Utility;

namespace Ostra.Stores;

public sealed record RequestGroupLevelAction;

/// <summary>All couriers of one colour together have a level, and each of them is stronger for it.</summary>
public sealed class GroupLevelStore : LazySingleton<GroupLevelStore>, IStore
{
    /// <summary>The group levels at the time when the scene was opened.</summary>
    public IReadOnlyDictionary<PieceColor, GroupLevelDTO> GroupLevels { get; private set; } = new Dictionary<PieceColor, GroupLevelDTO>();
    public Signal<IReadOnlyDictionary<PieceColor, GroupLevelDTO>> OnGroupLevels { get; } = new();

    public void Initialize() => GroupLevels = BuildAll();
    public void RegisterActions(EventBus bus) => bus.Register<RequestGroupLevelAction>(OnRequest);
    void OnRequest(RequestGroupLevelAction action) => PublishGroupLevels();
    public void PublishGroupLevels() => OnGroupLevels.Publish(GroupLevels);

    public static Dictionary<PieceColor, GroupLevelDTO> BuildAll() =>
        new PieceColor[] { PieceColor.Blue, PieceColor.Green, PieceColor.Purple, PieceColor.Red, PieceColor.Yellow }
            .ToDictionary(color => color, BuildGroupLevel);

    public static GroupLevelDTO BuildGroupLevel(PieceColor color)
    {
        var possessions = CountPossessions(color);
        var level = GroupLevelAPI.GetCurrentGroupLevel(possessions.TotalLevel);
        return new(BuildGauge(level, possessions.TotalLevel), possessions, BuildScoreUp(color, level), BuildScoreUp(color, Next(level)),
            ResourceLoader.GetPieceColorThumbPath(color));
    }

    static int Next(int level) => GroupLevelAPI.CheckGroupLevelMax(level) ? level : level + 1;

    public static GroupPossessionDto CountPossessions(PieceColor color)
    {
        var owned = CharacterAPI.FindAll(color);
        return new(owned.Count, owned.Sum(row => row.Level));
    }

    public static GroupLevelGaugeDTO BuildGauge(int level, int total) =>
        new(level, total, GroupLevelAPI.GetNeedTotalCharaLevel(level), GroupLevelAPI.GetNeedTotalCharaLevel(Next(level)));

    public static GroupScoreUpDto BuildScoreUp(PieceColor color, int level) => GroupLevelAPI.GetGroupLevelUpScoreEntity((int)color, level) is { } row
        ? new(row.ScoreUpBlue, row.ScoreUpGreen, row.ScoreUpPurple, row.ScoreUpRed, row.ScoreUpYellow) : new(0, 0, 0, 0, 0);
}
