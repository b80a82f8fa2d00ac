using System.Security.Cryptography;
using System.Text;

namespace LocalBackend;

/// <summary>All players, real and made up. They are found by their public id or by their account's user id.</summary>
public sealed class PlayerRepository
{
    const string KeyPrefix = "player/";

    readonly StateFile _state;
    readonly Dictionary<string, Player> _byId = [];
    readonly Dictionary<string, Player> _byUserId = [];
    readonly Dictionary<string, Dictionary<string, Acquisition>> _acquisitions = [];

    public PlayerRepository(StateFile state, int simulatedCount, DateTime now)
    {
        _state = state;
        var players = state.Load<Player>(KeyPrefix);
        Simulated = [.. SimulatedPlayers.Create(simulatedCount, now, began: players.Select(player => player.RegisteredAt).Append(now).Min())];
        foreach (var player in Simulated.Concat(players))
        {
            Index(player);
            HashTokens(player);
        }
    }

    public IReadOnlyList<Player> Simulated { get; }

    public IEnumerable<Player> All => _byId.Values;

    public Player? Find(string id) => _byId.GetValueOrDefault(id);

    public Player? FindAccount(string userId) => _byUserId.GetValueOrDefault(userId);

    /// <param name="userId">A new id or, if the account is restored, the one on the player's device. The same goes for the login token.</param>
    public Player Register(DateTime now, string userId, string loginToken)
    {
        string id;
        do
        {
            id = RandomNumberGenerator.GetInt32(100_000_000, 1_000_000_000).ToString();
        }
        while (_byId.ContainsKey(id));
        var player = new Player
        {
            Id = id,
            RegisteredAt = now,
            LastLoginAt = now,
            Account = new Account { UserId = userId, LoginTokens = [Hash(loginToken)], CaughtUpUntil = now },
        };
        Index(player);
        return player;
    }

    public void Save(Player player)
    {
        if (player.Account is not null) _state.Put(KeyPrefix + player.Id, player);
    }

    public void Remove(Player player)
    {
        _byId.Remove(player.Id);
        if (player.Account is { } account && _byUserId.GetValueOrDefault(account.UserId) == player) _byUserId.Remove(account.UserId);
        _state.Remove(KeyPrefix + player.Id);
    }

    /// <summary>
    /// Returns a player's acquisitions by their ids. There are thousands after some
    /// months, so each is a document of its own, and all are loaded on first use.
    /// </summary>
    public IReadOnlyDictionary<string, Acquisition> Acquisitions(Player player) => AcquisitionsOf(player);

    public void Save(Player player, Acquisition acquisition)
    {
        AcquisitionsOf(player)[acquisition.Id] = acquisition;
        _state.Put(AcquisitionKeyPrefix(player) + Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(acquisition.Id))), acquisition);
    }

    public static string NewToken() => Convert.ToBase64String(RandomNumberGenerator.GetBytes(24));

    /// <summary>Hashes a login token.</summary>
    public static string Hash(string loginToken) => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(loginToken)));

    /// <summary>Hashes tokens that an older version saved in clear text.</summary>
    void HashTokens(Player player)
    {
        if (player.Account?.LoginTokens is not { } tokens || tokens.TrueForAll(token => token.Length == SHA256.HashSizeInBytes * 2)) return;
        for (var i = 0; i < tokens.Count; i++) tokens[i] = Hash(tokens[i]);
        Save(player);
    }

    Dictionary<string, Acquisition> AcquisitionsOf(Player player)
    {
        if (!_acquisitions.TryGetValue(player.Id, out var known))
        {
            known = _state.Load<Acquisition>(AcquisitionKeyPrefix(player)).ToDictionary(acquisition => acquisition.Id);
            _acquisitions[player.Id] = known;
        }
        return known;
    }

    static string AcquisitionKeyPrefix(Player player) => $"acquired/{player.Id}/";

    void Index(Player player)
    {
        _byId[player.Id] = player;
        if (player.Account is { } account) _byUserId[account.UserId] = player;
    }
}
