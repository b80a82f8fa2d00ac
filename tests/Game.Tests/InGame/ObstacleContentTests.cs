using Ostra.InGame.View;
using Ostra.Tests;
using Shared.Utility.Resource.Provider;

namespace Ostra.InGame;

public sealed class ObstacleContentTests : ContentTest
{
    /// <summary>A new obstacle that lacks one of these would look like a plain piece, or be missing.</summary>
    [Fact]
    public void Every_obstacle_has_a_template_and_a_picture_of_its_own()
    {
        ResourceProvider.Instance.Setup(new DebugLogResourceProviderView(), new BuiltinContext("", ""));
        Locator.Instance.Register<IResourceProvider>(ResourceProvider.Instance);
        // The large drum is made of several pieces.
        PieceType[] obstacles = [.. Enum.GetValues<PieceType>().Where(type =>
            type.ToString().StartsWith("Trap", StringComparison.Ordinal) && type is not (PieceType.TrapLargeDrum or PieceType.TrapLargeDrumCell))];
        var stage = new StageParameter { FieldPieces = [.. obstacles.Select(type => new PieceParameter { PieceData = new(PieceColor.None, type) })] };
        var pieces = StageSetupBuilder.Build(stage, new(StageType.Normal, 0), "", "", []).Pieces;
        Assert.Equal(obstacles, pieces.Select(piece => piece.Type));

        var plain = LooksOf(new PieceModel(PieceColor.None, PieceType.Normal, default));
        Assert.All(pieces, piece =>
        {
            var (template, picture) = LooksOf(piece);
            Assert.True(InGameConst.TrapPieceTypes.Contains(piece.Type), $"{piece.Type} is none of the TrapPieceTypes");
            Assert.True(template is not null && template != plain.Template, $"{piece.Type} has no template");
            Assert.True(picture is not null && picture != plain.Picture, $"{piece.Type} has no picture");
        });

        static (Template? Template, Sprite? Picture) LooksOf(PieceModel piece) =>
            (ResourceLoader.LoadTemplate(PuzzleView.GetPieceResourcePath(piece)), ResourceLoader.LoadPieceThumbSprite(new(piece.Color, piece.Type)));
    }
}
