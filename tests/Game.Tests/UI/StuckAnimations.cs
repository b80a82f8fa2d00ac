using Shared.UI;

namespace Ostra.Tests.UI;

/// <summary>Finds animations that should be running but stand still, have stopped halfway, or have never begun.</summary>
static class StuckAnimations
{
    const float Glance = .3f;

    /// <summary>Call this when everything else has come to rest.</summary>
    public static IEnumerable<string> Find(IEnumerable<Node> roots)
    {
        Node[] all = [.. roots];
        var players = all.SelectMany(root => root.All<ClipPlayer>())
            .Select(player => (Player: player, State: StateOf(player), StateOf(player)?.Time)).ToArray();
        Loop.RunFor(Glance);
        var still = players.Where(one => one.Player.IsAlive() && one.Player.Node.IsActive && StateOf(one.Player) == one.State && one.State?.Time == one.Time);
        var late = all.SelectMany(root => root.All<IAnimatedRow>()).Where(row => row.Animation.IsWaiting);
        return still.Where(one => one.State is { Loops: false, Progress: < 1 } && one.Player is { IsPaused: false, Speed: > 0 } || RestsInLoop(one.Player))
            .Select(one => $"{NameOf(one.Player)} stands still in {one.State?.Name ?? "no clip"}")
            .Concat(late.Select(row => $"{NameOf((Component)row)} never comes")).Distinct();
    }

    static ClipState? StateOf(ClipPlayer player) => player.Current is { } state ? player[state] : null;

    /// <summary>Whether the player is in a looping clip, or has one to return to.</summary>
    static bool RestsInLoop(ClipPlayer player) =>
        new[] { player.Current, player.Default, "Idle" }.Any(state => state is not null && player[state] is { Loops: true });

    static string NameOf(Component part) => $"{part.Node.Parent?.Name}/{part.Node.Name}";
}
