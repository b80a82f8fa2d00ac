/*
 * Builds the parts that make up the backend's shared state and holds them together for its
 * operations. The constructor goes in order of need: the state file and the clock come before the
 * player book, and the players before the town's life and the rankings, which are given them.
 * Forget clears one player out of these parts, and Dispose ends the state file and the log.
 */
namespace LocalBackend;

/// <summary>All data that the backend's operations read and change.</summary>
public sealed class Town : IDisposable
{
    public Town(BackendSettings settings, EventNumbers events)
    {
        Settings = settings;
        Events = events;
        Clock = new GameClock(settings);
        State = new StateFile(Path.Combine(settings.DataFolder, "backend.state"));
        Players = new PlayerBook(State, settings.Townsfolk, Clock.Now);
        Life = new TownLife(Players, settings, Clock);
        Rankings = new RankingBook(State, Players, events);
        Objects = new ObjectStore(Path.Combine(settings.DataFolder, "storage"));
        Log = new ActionLog(Path.Combine(settings.DataFolder, "actions.log"));
    }

    public BackendSettings Settings { get; }
    public EventNumbers Events { get; }
    public GameClock Clock { get; }
    public StateFile State { get; }
    public PlayerBook Players { get; }
    public TownLife Life { get; }
    public RankingBook Rankings { get; }
    public ObjectStore Objects { get; }
    public ActionLog Log { get; }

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
        // Looked up before RemoveAll, which deletes by these codes too.
        var codes = State.Load<MigrationOperations.Migration>(MigrationOperations.Codes)
            .Where(code => code.PlayerId == player.Id).Select(code => code.Id).ToHashSet();
        // Whole parts of a key are compared, so forgetting player 12 leaves a key with 123 in it
        // alone.
        State.RemoveAll(key => key.Split('/').Any(part => part == player.Id || codes.Contains(part)));
        // Needs an account, since its UserId is one of the two names to remove.
        foreach (var left in Objects.Remove([player.Id, player.Account!.UserId])) State.RemoveAll(key => key == StorageService.OwnerKey(left));
    }

    public void Dispose()
    {
        State.Dispose();
        Log.Dispose();
    }
}
