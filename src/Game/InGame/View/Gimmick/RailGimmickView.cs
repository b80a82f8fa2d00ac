/*
 * Sets up one cell from its model: the rail types choose the arrow's angle and the belt's picture,
 * the spawn clip starts after a delay, and an end cell gets a warp as its child. That warp is
 * styled through SetView alone, as it has no gimmick model to pass to its Setup.
 */
using Ostra.InGame.GimmickModel;

namespace Ostra.InGame.View.Gimmick;

/// <summary>One cell of a conveyor. Its first and last cell carry the exit and entrance through which pieces go round.</summary>
public sealed class RailGimmickView : GimmickView
{
    /// <summary>
    /// Seconds, halved in Setup: the cell (3, 2) waits .05 * 5 * .5 = .125.
    /// </summary>
    const float SpawnDelayStep = .05f;

    Picture _railBelt = null!, _railBeltAdd = null!;
    Node _railArrow = null!;

    public override void Setup(IGimmickModel gimmick)
    {
        if (gimmick is not RailGimmickModel rail) return;
        base.Setup(gimmick);
        _railArrow.Place.LocalAngles = new(0, 0,
            rail.RailType switch { RailType.Left => 90, RailType.Right => 270, RailType.Down => 180, _ => 0 });
        // Bends need both types: Left after Up takes up_left, Left after Left just left.
        _railBelt.Sprite = _railBeltAdd.Sprite = ResourceLoader.LoadAtlasSprite(
            InGameAssetPaths.Sprites.Pieces.Rail,
            string.Format(InGameAssetPaths.Sprites.Pieces.RailImage, BeltName(rail.RailType, rail.PrevRailType)));
        // The cells of conveyors appear in a wave from the upper left corner.
        Later.Call(SpawnDelayStep * (gimmick.X + gimmick.Y) * .5f, PlaySpawn, Node);
        // A cell that is both start and end gets only the exit.
        if (rail.IsStart) CreateWarp(WarpType.Out, rail.RailType);
        else if (rail.IsEnd) CreateWarp(WarpType.In, rail.RailType);
    }

    /// <summary>The way that the belt takes through the cell.</summary>
    internal static string BeltName(RailType type, RailType before) => (type, before) switch
    {
        (RailType.None or RailType.Up, RailType.Left) => "left_up",
        (RailType.None or RailType.Up, RailType.Right) => "right_up",
        (RailType.None or RailType.Up, _) => "up",
        (RailType.Left, RailType.Up) => "up_left",
        (RailType.Left, RailType.Down) => "down_left",
        (RailType.Left, _) => "left",
        (RailType.Right, RailType.Up) => "up_right",
        (RailType.Right, RailType.Down) => "down_right",
        (RailType.Right, _) => "right",
        (_, RailType.Left) => "left_down",
        (_, RailType.Right) => "right_down",
        _ => "down",
    };

    void CreateWarp(WarpType kind, RailType direction)
    {
        if (ResourceLoader.LoadTemplate("Prefab/InGame/Piece/Gimmick/Piece_Gimmick_Warp_" + kind)?.Create<WarpGimmickView>(Node) is not { } warp) return;
        warp.SetView(kind, (int)WarpColor.Gray);
        // Half a turn from the arrow's angle in all four directions, such as 270 instead of 90 for
        // Left.
        warp.Place.LocalAngles = new(0, 0, direction switch { RailType.Left => 270, RailType.Right => 90, RailType.Up => 180, _ => 0 });
    }
}
