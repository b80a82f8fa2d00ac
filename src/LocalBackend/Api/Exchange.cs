namespace LocalBackend;

/// <summary>A request of a player whose session has been checked, and the answer to it.</summary>
public sealed record Exchange(BackendData Data, Player Player, Form Form, Reply Reply, DateTime Now)
{
    public Account Account => Player.Account!;
}
