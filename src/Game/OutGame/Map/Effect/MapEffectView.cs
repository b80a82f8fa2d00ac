using Ostra.Stores;

namespace Ostra.OutGame.Map.Effect;

/// <summary>
/// Plays the celebration that the store requests, unloads the scene, and reports that it is done. The report also follows a failure, as the map waits for it.
/// </summary>
public sealed class MapEffectView : SimpleViewBase
{
    /// <summary>The most frames to wait for a story to open. Some maps have none.</summary>
    const int MaxOpeningFrames = 20;

    Camera _camera = null!;
    MapStartView _startView = null!;
    MapClearView _clearView = null!;
    CountryMapStartView _americaStartView = null!, _hawaiiStartView = null!;
    AmericaMapClearView _americaClearView = null!, _hawaiiClearView = null!;

    public override void Setup()
    {
        _camera.Depth = AppConstants.OverlayCameraDepth;
        var events = MapEventStore.Instance;
        events.MapStarted.Subscribe(map => Node.Run(async () =>
        {
            await Celebrate(() => Start(map));
            EventBus.Instance.Publish(new MarkStartStoryShownAction());
            // Wait for the story to open, or the map would flash up in between.
            for (var frame = 0; frame < MaxOpeningFrames && !Scenes.IsLoaded(SceneNames.OutGameStory); frame++) await Wait.Frame(Node.Life);
            await Wait.Frame(Node.Life);
            SceneNavigator.RemoveSceneIfLoaded(SceneNames.OutGameMapEffect);
        })).AddTo(this);
        events.MapCleared.Subscribe(map => Play(() => Clear(map), new MarkClearStoryShownAction())).AddTo(this);
        events.AreaCleared.Subscribe(map => Play(() => ClearArea(map), new MarkLapClearStoryShownAction())).AddTo(this);
        events.CountryCleared.Subscribe(map => Play(() => SetupAbroadView(map).CountryClear(Node.Life), new MarkAllClearStoryShownAction()))
            .AddTo(this);
        events.SpecialMapCleared.Subscribe(clear =>
        {
            // The map waits for one of these actions: which one depends on whether it asked to celebrate an area or a map.
            if (clear.AreaCleared) Play(() => ClearSpecialMap(clear.LapCleared), new MarkLapClearStoryShownAction());
            else Play(() => ClearSpecialMap(clear.LapCleared), new MarkClearStoryShownAction());
        }).AddTo(this);
    }

    /// <summary>Whether there are images of the region's map names, instead of text only.</summary>
    static bool IsPainted(CountryType country) => country is CountryType.Japan or CountryType.Re;

    static string AreaName => MapStore.Instance.AreaTitle.CurrentValue?.AreaName ?? "";

    void Play<T>(Func<Task> celebration, T done) => Node.Run(async () =>
    {
        await Celebrate(celebration);
        SceneNavigator.RemoveSceneIfLoaded(SceneNames.OutGameMapEffect);
        EventBus.Instance.Publish(done);
    });

    static async Task Celebrate(Func<Task> celebration)
    {
        try
        {
            await celebration();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Log.Exception(failure);
        }
    }

    Task Start(MapEvent map)
    {
        if (IsPainted(map.Country))
        {
            _startView.Node.Active = true;
            _startView.Setup(map.ResourceAreaId, Prefectures.PrefectureOfArea(map.ResourceMapId), AreaName, map.MapName);
            return _startView.Show(Node.Life);
        }
        var view = map.Country == CountryType.Hawaii ? _hawaiiStartView : _americaStartView;
        view.Node.Active = true;
        view.Setup(map.ResourceAreaId, map.MapName, map.Country);
        return view.Show(Node.Life);
    }

    Task Clear(MapEvent map) =>
        IsPainted(map.Country) ? SetupPaintedView(map).Clear(Node.Life, isWait: true) : SetupAbroadView(map).Clear(Node.Life, isWait: true);

    async Task ClearArea(MapEvent map)
    {
        if (IsPainted(map.Country))
        {
            await SetupPaintedView(map).AreaClear(Node.Life, isWait: !map.LapCleared);
            if (map.LapCleared) await _clearView.CountryClear(Node.Life, map.Country);
            return;
        }
        var view = SetupAbroadView(map);
        if (map.Country == CountryType.America) await view.AreaClear(Node.Life, isWait: !map.LapCleared);
        if (map.LapCleared) await view.CountryClear(Node.Life);
    }

    async Task ClearSpecialMap(bool lapCleared)
    {
        _clearView.Node.Active = true;
        await _clearView.HokkaidoClear(Node.Life, isWait: !lapCleared);
        if (lapCleared) await _clearView.CountryClear(Node.Life, CountryType.Japan);
    }

    MapClearView SetupPaintedView(MapEvent map)
    {
        _clearView.Node.Active = true;
        _clearView.Setup(map.ResourceAreaId, Prefectures.PrefectureOfArea(map.ResourceMapId), AreaName, map.MapName);
        return _clearView;
    }

    AmericaMapClearView SetupAbroadView(MapEvent map)
    {
        var view = map.Country == CountryType.Hawaii ? _hawaiiClearView : _americaClearView;
        view.Node.Active = true;
        view.Setup(map.Country, map.ResourceAreaId, map.MapName);
        return view;
    }
}
