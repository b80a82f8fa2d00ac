namespace Ostra.InGame.View.Piece;

/// <summary>A plain piece of one colour. Its deletion takes until its burst leaves room for the pieces above.</summary>
public sealed class NormalPieceView : PieceView
{
    protected override string GetSpriteName(PieceType type, PieceColor color) =>
        string.Format(InGameAssetPaths.Sprites.Pieces.Normal, color.ToString().ToLowerInvariant());

    protected override void PlaySpawnTrailEffects(PieceModel piece)
    {
        PlayState("Idle");
        base.PlaySpawnTrailEffects(piece);
    }

    protected override async Task PlayChangeAsync()
    {
        await PlayKillState();
        await PlayNormalKillEffectAsync();
    }

    protected override async Task PlayKillAnimationAsync(PieceModel piece, string effectPath, string effectState)
    {
        await PlayKillState();
        if (piece.Type != PieceType.None && !piece.IsEffectCancelled && !piece.IsForceDeleted) await PlayNormalKillEffectAsync();
    }

    Task PlayKillState()
    {
        PlayState("Kill");
        return WaitForKillEvent();
    }

    async Task PlayNormalKillEffectAsync()
    {
        if (CreateEffect<PieceKillEffectView>(InGameResourcePaths.KillNormal) is not { } burst) return;
        burst.Setup(Place.LocalPosition, PieceType.Normal, _color);
        if (_imageTransform is { } image) burst.Place.LocalAngles = image.Place.LocalAngles;
        var hasRoom = false;
        burst.OnStartFallUpperPiece.Take(1).Subscribe(_ => hasRoom = true);
        burst.Node.Run(burst.Play);
        await Wait.Until(() => hasRoom, Node.Life);
    }
}
