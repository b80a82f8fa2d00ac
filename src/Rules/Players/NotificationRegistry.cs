/*
 * Maps each notification type to a check and runs it on demand. Features register their checks
 * first, synchronous or asynchronous, in two separate tables. EvaluateAsync then looks up one
 * type, and EvaluateAllAsync does this in turn for the types in EvaluatedTypes, so other types
 * have to be asked for one by one.
 */
namespace Ostra;

/// <summary>Why a menu button shows its badge.</summary>
public enum NotificationType
{
    HasNewHideOutRewards = 0, HasNewChara = 1, HasNewShopItem = 2, HasNewGacha = 3, HasUnrecognizedHideoutResource = 4, CanTradeItem = 5,
}

/// <summary>Features register checks here that tell whether their badge is due. The badge store evaluates them.</summary>
public sealed class NotificationRegistry
{
    readonly Dictionary<NotificationType, Func<bool>> _checks = [];
    readonly Dictionary<NotificationType, Func<CancellationToken, Task<bool>>> _asyncChecks = [];

    public IReadOnlyList<NotificationType> EvaluatedTypes { get; } = [NotificationType.HasUnrecognizedHideoutResource,
        NotificationType.HasNewHideOutRewards];

    /// <summary>
    /// Registering a type again replaces its earlier check of the same kind.
    /// </summary>
    public void RegisterCheck(NotificationType type, Func<bool> check) => _checks[type] = check;
    public void RegisterAsyncCheck(NotificationType type, Func<CancellationToken, Task<bool>> check) => _asyncChecks[type] = check;

    /// <exception cref="InvalidOperationException">No check is registered for this type.</exception>
    public async Task<bool> EvaluateAsync(NotificationType type, CancellationToken cancellation)
    {
        // If a type has both kinds of check, the synchronous one wins and the token isn't used.
        if (_checks.TryGetValue(type, out var check)) return check();
        if (_asyncChecks.TryGetValue(type, out var asyncCheck)) return await asyncCheck(cancellation);
        throw new InvalidOperationException($"Notification type {type} is not registered");
    }

    public async Task<IReadOnlyDictionary<NotificationType, bool>> EvaluateAllAsync(CancellationToken cancellation,
        IReadOnlyCollection<NotificationType>? excluded = null)
    {
        var answers = new Dictionary<NotificationType, bool>();
        // An excluded type is missing from the answers rather than false. An exception from one
        // check, or a listed type without a check, ends the whole evaluation.
        foreach (var type in EvaluatedTypes)
            if (excluded?.Contains(type) != true) answers[type] = await EvaluateAsync(type, cancellation);
        return answers;
    }
}
