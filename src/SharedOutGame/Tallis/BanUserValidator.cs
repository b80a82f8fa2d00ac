/*
 * Searches the ban lists for an id, stops at the first match and logs the outcome; null sources or
 * null Entries count as no match.
 */
using SharedOutGame.Common;

namespace SharedOutGame.Tallis;

public sealed class BanUserValidator(IOutGameLogger? logger)
{
    public bool Validate(string? validateId, IEnumerable<IBanListSource>? sources)
    {
        var isBanned = sources?.Any(Contains) ?? false;
        logger?.Info($"[Tallis] BanUserValidate {validateId} is {(isBanned ? "" : "not ")}banned.");
        return isBanned;

        bool Contains(IBanListSource source) => source.Entries?.Any(entry => entry.BannedId == validateId) ?? false;
    }
}
