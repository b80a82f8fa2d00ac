namespace LocalBackend;

/// <summary>All data that the backend's operations read and change.</summary>
public sealed class BackendData : IDisposable
{
    public BackendData(BackendSettings settings, RankingRules rankingRules)
    {
        Settings = settings;
        RankingRules = rankingRules;
        Clock = new GameClock(settings);
        State = new StateFile(Path.Combine(settings.DataFolder, "backend.state"));
        Players = new PlayerRepository(State, settings.SimulatedPlayerCount, Clock.Now);
        Simulation = new SocialSimulation(Players, settings, Clock);
        Rankings = new RankingRepository(State, Players, rankingRules);
        Objects = new ObjectStore(Path.Combine(settings.DataFolder, "storage"));
        Log = new ActionLogFile(Path.Combine(settings.DataFolder, "actions.log"));
    }

    public BackendSettings Settings { get; }
    public RankingRules RankingRules { get; }
    public GameClock Clock { get; }
    public StateFile State { get; }
    public PlayerRepository Players { get; }
    public SocialSimulation Simulation { get; }
    public RankingRepository Rankings { get; }
    public ObjectStore Objects { get; }
    public ActionLogFile Log { get; }

    /// <summary>
    /// Deletes everything about a player: the account, their places in rankings
    /// and friend lists, their team, their hideout and the copies of their game.
    /// </summary>
    public void Forget(Player player)
    {
        Players.Remove(player);
        foreach (var other in Players.All)
            if (other.Account?.Forget(player.Id) == true) Players.Save(other);
        Rankings.Remove(player);
        var codes = State.Load<MigrationOperations.Migration>(MigrationOperations.KeyPrefix)
            .Where(code => code.PlayerId == player.Id).Select(code => code.Id).ToHashSet();
        State.RemoveAll(key => key.Split('/').Any(part => part == player.Id || codes.Contains(part)));
        foreach (var left in Objects.Remove([player.Id, player.Account!.UserId])) State.RemoveAll(key => key == StorageService.OwnerKey(left));
    }

    public void Dispose()
    {
        State.Dispose();
        Log.Dispose();
    }
}
