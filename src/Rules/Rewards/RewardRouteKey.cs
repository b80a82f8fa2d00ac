using System.Globalization;

namespace Ostra;

/// <summary>
/// How a reward was obtained, and where: as numbers or as one text. Its text form is stored with gifts and sent to the backend.
/// </summary>
public sealed class RewardRouteKey
{
    public RewardRoute Type { get; }
    public IReadOnlyList<int>? Ids { get; }
    public string OptionId { get; } = "";

    public RewardRouteKey(RewardRoute route) => Type = route;
    public RewardRouteKey(RewardRoute route, int id) : this(route, [id]) { }
    public RewardRouteKey(RewardRoute route, IReadOnlyList<int>? ids) => (Type, Ids) = (route, ids);
    public RewardRouteKey(RewardRoute route, string optionId) => (Type, OptionId) = (route, optionId);

    /// <summary>What follows the route's name: a dot and the place, or nothing.</summary>
    public string SuffixText
    {
        get
        {
            if (Ids is not null) return "." + Join(Ids);
            return OptionId == "" ? "" : "." + OptionId;
        }
    }

    public string IdText
    {
        get
        {
            if (OptionId != "") return OptionId;
            return Ids is null ? "0" : Join(Ids);
        }
    }
    public string RouteText => Type + SuffixText;

    /// <summary>What follows the route is read as numbers only if all its parts are numbers, because texts from outside can also contain dots.</summary>
    public static RewardRouteKey Parse(string text)
    {
        var dot = text.IndexOf('.');
        var name = dot < 0 ? text : text[..dot];
        if (!EnumText.TryParse(name, out RewardRoute route)) Log.Warning($"unknown reward route \"{name}\"");
        if (dot < 0) return new(route);

        var place = text[(dot + 1)..];
        if (place == "") return new(route);
        return ReadIds(place) is { } ids ? new(route, ids) : new(route, place);
    }

    // Returns null if a piece isn't a number. An empty piece counts as 0, except for the first, which must be a number.
    static int[]? ReadIds(string place)
    {
        var pieces = place.Split('.');
        var ids = new int[pieces.Length];
        for (var i = 0; i < ids.Length; i++)
        {
            if (i > 0 && pieces[i] == "") continue;
            if (!int.TryParse(pieces[i], NumberStyles.Integer, CultureInfo.InvariantCulture, out ids[i])) return null;
        }
        return ids;
    }

    internal static string Join(IReadOnlyList<int> ids) => string.Join('.', ids.Select(id => id.ToString(CultureInfo.InvariantCulture)));
}
