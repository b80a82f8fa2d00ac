using SharedOutGame.Common;

namespace SharedOutGame.Tallis;

// What the game tells the session gate, and gets from it.

/// <summary>Its text form names it in the messages of failures.</summary>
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

/// <summary>The game's dates, as plain calendar dates of its own clock.</summary>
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
    /// <summary>Older applications may not go on.</summary>
    AppVersion RequiredAppVersion { get; }
}

public interface IBanListSource
{
    IEnumerable<IBannedUserData>? Entries { get; }
}

/// <summary>Kept free for a feature to come.</summary>
public interface IReservedAdapterA : ITallisAdapter;

/// <summary>Kept free for a feature to come.</summary>
public interface IReservedAdapterB : ITallisAdapter;
