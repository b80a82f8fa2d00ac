namespace LocalBackend;

/// <summary>Everything the operations work on.</summary>
public sealed class Town : IDisposable
{
    public Town(BackendSettings settings, EventNumbers events)
    {
        (Settings, Events) = (settings, events);
        Clock = new GameClock(settings);
        State = new StateFile(Path.Combine(settings.DataFolder, "backend.state"));
        Players = new PlayerBook(State, Townsfolk.Create(settings.Townsfolk, Clock.Now));
        Life = new TownLife(Players, settings, Clock);
        Rankings = new RankingBook(State, Players, events);
        Log = new ActionLog(Path.Combine(settings.DataFolder, "actions.log"));
    }

    public BackendSettings Settings { get; }
    public EventNumbers Events { get; }
    public GameClock Clock { get; }
    public StateFile State { get; }
    public PlayerBook Players { get; }
    public TownLife Life { get; }
    public RankingBook Rankings { get; }
    public ActionLog Log { get; }

    public void Dispose()
    {
        State.Dispose();
        Log.Dispose();
    }
}
