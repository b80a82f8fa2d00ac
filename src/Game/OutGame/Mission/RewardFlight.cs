namespace Ostra.OutGame.Mission.View;

/// <summary>Lets rewards fly out of their rows: money up to the header, everything else down to the crew's button in the footer.</summary>
public sealed class RewardFlight : Component
{
    const int MaxPieces = 12, PiecesPerCoinReward = 4;
    const float FlightSeconds = .5f, LaunchIntervalSeconds = .045f, SpreadRadius = 26, JumpHeight = 60;

    Node _gems = null!, _ostra = null!, _crew = null!;
    Template _piece = null!;

    /// <returns>Completes when the first rewards arrive. The header has begun to count by then.</returns>
    public Task FlyAsync(IEnumerable<(ThumbnailDto Item, Vector3 From)> rewards, CancellationToken token)
    {
        var pieces = rewards.SelectMany(reward => Enumerable.Repeat(reward, GoalOf(reward.Item.ItemType) == _crew ? 1 : PiecesPerCoinReward))
            .Take(MaxPieces).ToList();
        foreach (var (i, (item, from)) in pieces.Index()) Send(item, from, i);
        return pieces.Count == 0 ? Task.CompletedTask : Wait.Seconds(FlightSeconds, token);
    }

    Node GoalOf(ItemType type) => type switch
    {
        ItemType.OstraCoin => _ostra,
        ItemType.FreeCoin or ItemType.Coin or ItemType.AllCoin => _gems,
        _ => _crew,
    };

    void Send(ThumbnailDto item, Vector3 from, int number)
    {
        var piece = _piece.Create<Image>(Node);
        piece.Sprite = ResourceLoader.LoadItemThumbSprite(item.ItemType, item.ItemId);
        var start = Place.ToLocal(from);
        // Spread the pieces a little, like coins from a hand.
        piece.Place.LocalPosition = start + new Vector3(MathF.Sin(number * 2.4f) * SpreadRadius, MathF.Cos(number * 2.4f) * SpreadRadius, 0);
        piece.Node.Jump(Place.ToLocal(GoalOf(item.ItemType).Place.Position), JumpHeight, FlightSeconds).Ease(Ease.InQuad)
            .Delay(number * LaunchIntervalSeconds).OnEnd(piece.Node.Destroy);
    }
}
