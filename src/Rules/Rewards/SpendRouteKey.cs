/*
 * Joins a spend route and optional ids into one text, so Gacha with ids 4 and 2 becomes
 * "Gacha.4.2".
 */
namespace Ostra;

/// <summary>What items were spent on.</summary>
public sealed class SpendRouteKey(SpendRoute type, IReadOnlyList<int>? ids = null)
{
    public SpendRouteKey(SpendRoute type, int id) : this(type, [id]) { }

    public SpendRoute Type { get; } = type;
    public IReadOnlyList<int>? Ids { get; } = ids;
    /// <summary>
    /// Only null ids leave out the dot.
    /// </summary>
    public string RouteText => Ids is null ? $"{Type}" : $"{Type}.{RewardRouteKey.Join(Ids)}";
}
