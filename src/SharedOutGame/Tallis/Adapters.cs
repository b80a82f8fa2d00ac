using SharedOutGame.Common;

namespace SharedOutGame.Tallis;

// The game implements these interfaces. Through them, `TallisClient` asks the game for values and gives it results.

/// <summary>`ToString` identifies the adapter in error messages.</summary>
public interface ITallisAdapter
{
    string? ToString();
}

public interface IServerTimeAdapter : ITallisAdapter
{
    ServerTimeApiSettings ServerTimeApiSettings { get; }
    void ReceiveServerTime(DateTime serverTime);
}

public interface IBanUserAdapter : ITallisAdapter
{
    string UserId { get; }
    IEnumerable<IBanListSource>? BanListSources { get; }
}

/// <summary>The game's dates. They are in the time of the game's own clock, without a time zone.</summary>
public interface IGameDates
{
    DateTime Now { get; }
    DateTime NextDateUpdateAt { get; }
    /// <summary>For log lines.</summary>
    string DateFormat { get; }
}

public interface IInAppDateAdapter : IServerTimeAdapter, IGameDates
{
    /// <summary>The time of day at which a new day begins.</summary>
    TimeSpan DateResetTime { get; }
    void SetNextDateUpdateAt(DateTime date);
}

public interface IValidateInterruptionAdapter : IServerTimeAdapter, IBanUserAdapter, IGameDates
{
    /// <summary>Players with an older version have to update it first.</summary>
    AppVersion RequiredAppVersion { get; }
}

public interface IBanListSource
{
    IEnumerable<IBannedUserData>? Entries { get; }
}

/// <summary>Reserved for a future feature.</summary>
public interface IReservedAdapterA : ITallisAdapter;

/// <summary>Reserved for a future feature.</summary>
public interface IReservedAdapterB : ITallisAdapter;
