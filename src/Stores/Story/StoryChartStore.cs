using Shared.Utility;

namespace Ostra.Stores;

public sealed record DimChartAction;
public sealed record UndimChartAction;

/// <summary>The stories of the idle event, as a chart for each of its two courses.</summary>
public sealed class StoryChartStore : LazySingleton<StoryChartStore>, IStore
{
    static readonly IdleContentKind[] Courses = [IdleContentKind.Normal, IdleContentKind.Limited];

    /// <summary>One chart for each course.</summary>
    public Signal<IReadOnlyList<IReadOnlyList<StoryChartNodeDto>>> ChartsPublished { get; } = new();
    public Signal<int> TabSelected { get; } = new();
    public Signal<Unit> DimRequested { get; } = new();
    public Signal<Unit> UndimRequested { get; } = new();
    public IReadOnlyList<string> ChartBackgroundPaths { get; private set; } = [];
    public IReadOnlyList<(int Cleared, int Total)> CourseProgress { get; private set; } = [];

    public void Initialize(EventKind kind, int idleId, int tab)
    {
        if (kind != EventKind.Idle) return;
        var idle = IdleEventAPI.GetEvent(idleId);
        ChartBackgroundPaths = [idle?.NormalStoryChartBgPath ?? "", idle?.LimitedStoryChartBgPath ?? ""];
        var charts = Array.ConvertAll(Courses, course => Build(idleId, course));
        CourseProgress = [.. charts.Select(chart => (chart.Count(node => node.IsCleared), chart.Count))];
        ChartsPublished.Publish(charts);
        TabSelected.Publish(tab);
    }

    public void RegisterActions(EventBus bus)
    {
        bus.Register<DimChartAction>(_ => DimRequested.Publish());
        bus.Register<UndimChartAction>(_ => UndimRequested.Publish());
    }

    static List<StoryChartNodeDto> Build(int idleId, IdleContentKind course)
    {
        var player = IdleAPI.Find(idleId);
        var current = (course == IdleContentKind.Normal ? player?.CurrentNormalChapterId : player?.CurrentLimitedChapterId) ?? 0;
        var isFirstLap = player?.MileageNormalLap == 1;
        return IdleChartMasterAPI.GetCharts(course, idleId).ConvertAll(row =>
        {
            var known = IdleChartAPI.GetOrCreate(idleId, row.ChartId);
            var needsNoText = course == IdleContentKind.Limited || row.LockText == AppConstants.UnsetText || isFirstLap;
            return new StoryChartNodeDto(row.ChartId, IdleChartMasterAPI.ParseIdList(row.ParentChartIds), row.Row,
                IdleChartMasterAPI.ParseIdList(row.StoryIds), row.Title, needsNoText ? "" : row.LockText, row.ColumnPosition,
                known.IsUnlock, known.IsClear, row.ChapterId >= 1 && row.ChapterId == current);
        });
    }
}
