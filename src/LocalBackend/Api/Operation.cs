namespace LocalBackend;

/// <summary>
/// What the backend does at one path: first it changes something, then it tells how things stand. A request that arrives
/// a second time skips the change, so the client gets its answer and nothing is booked twice.
/// </summary>
/// <param name="IsLasting">The change is on the disk before the answer goes out: the player's device builds on it at once.</param>
/// <param name="CountsAgain">A login takes the change back, and one may lie between two tries of the same request.</param>
public sealed record Operation(string Path, Action<Exchange>? Change = null, Action<Exchange>? Tell = null, bool IsPayment = false,
    bool IsLasting = false, bool CountsAgain = false);
