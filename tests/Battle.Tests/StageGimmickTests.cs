using System.Text.Json;
using System.Text.Json.Serialization;

namespace Ostra.InGame;

public sealed class StageGimmickTests
{
    static readonly JsonSerializerOptions Options = new() { Converters = { new JsonStringEnumConverter() } };

    [Fact]
    public void Gimmicks_are_read_from_stages_by_their_class_name()
    {
        var gimmicks = JsonSerializer.Deserialize<List<IGimmickModel>>("""
            [
                {"$type":"PipeGimmickModel","_x":1,"_y":2,"_isDown":true,"_currentStrength":3},
                {"$type":"PlateGimmickModel","_x":3,"_y":5,"_currentStrength":1},
                {"$type":"PaintGimmickModel","_x":3,"_y":6},
                {"$type":"SteelFrameGimmickModel","_x":4,"_y":0,"_displayUpperJoint":true},
                {"$type":"WarpGimmickModel","_x":5,"_y":7,"_warpType":"Out","_warpId":8},
                {"$type":"RailGimmickModel","_x":6,"_y":1,"_railType":"Up","_prevRailType":"Left","_railGroupId":2,"_isEnd":true},
                {"$type":"FallPieceRemoveGimmickModel","_x":7,"_y":7}
            ]
            """, Options)!;

        Assert.Equal(
            [GimmickType.Pipe, GimmickType.Plate, GimmickType.Paint, GimmickType.SteelFrame, GimmickType.Warp, GimmickType.Rail, GimmickType.FallPieceRemove],
            gimmicks.Select(gimmick => gimmick.Type));
        Assert.Equal([(1, 2), (3, 5), (3, 6), (4, 0), (5, 7), (6, 1), (7, 7)], gimmicks.Select(gimmick => (gimmick.X, gimmick.Y)));
        Assert.Equal((true, 3), gimmicks[0] is PipeGimmickModel pipe ? (pipe.IsDown, pipe.CurrentViewStrength.CurrentValue) : default);
        Assert.True(((PaintGimmickModel)gimmicks[2]).IsSpawn);
        Assert.Equal((WarpType.Out, 8), gimmicks[4] is WarpGimmickModel warp ? (warp.WarpType, warp.WarpId) : default);
        Assert.Equal((RailType.Up, RailType.Left, 2, false, true),
            gimmicks[5] is RailGimmickModel rail ? (rail.RailType, rail.PrevRailType, rail.RailGroupId, rail.IsStart, rail.IsEnd) : default);
    }
}
