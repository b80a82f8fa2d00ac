namespace LocalBackend;

/// <summary>
/// What the backend does for requests to one path: first `Change`, which changes data, then `Respond`, which fills
/// the answer. A repeated request skips the change, so the client gets its answer but nothing is done twice.
/// </summary>
/// <param name="IsDurable">Whether the change must be on the disk before the answer is sent, because the player's device relies on it at once.</param>
/// <param name="CountsAgain">Whether a repeated request is carried out again. Needed to delete an account: a login in between cancels that.</param>
public sealed record Operation(string Path, Action<Exchange>? Change = null, Action<Exchange>? Respond = null, bool IsPayment = false,
    bool IsDurable = false, bool CountsAgain = false);
