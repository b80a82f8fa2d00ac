namespace Ostra.Tests.UI;

/// <summary>What has an endless clip to rest in, and stands still all the same.</summary>
static class StillLife
{
    const float Glance = .3f;

    /// <summary>For when everything has come to rest.</summary>
    public static IEnumerable<string> Find(IEnumerable<Node> roots)
    {
        var resting = roots.SelectMany(root => root.All<ClipPlayer>()).Where(player => player["Idle"] is { Loops: true } || StateOf(player) is { Loops: true })
            .Select(player => (Player: player, State: StateOf(player), StateOf(player)?.Time)).ToArray();
        Loop.RunFor(Glance);
        return resting.Where(one => one.Player.IsAlive() && one.Player.Node.IsActive && StateOf(one.Player) == one.State && one.State?.Time == one.Time)
            .Select(one => $"{one.Player.Node.Parent?.Name}/{one.Player.Node.Name} in {one.State?.Name ?? "no clip"}").Distinct();
    }

    static State? StateOf(ClipPlayer player) => player.Current is { } state ? player[state] : null;
}
