namespace Ostra.InGame.View.Piece;

/// <summary>A kick, punch or spark comes in with a flourish.</summary>
public abstract class SpecialPieceView : PieceView
{
    protected override void PlaySpawnTrailEffects(PieceModel piece)
    {
        if (piece.AppearDelay == 0) OnAppeared();
        base.PlaySpawnTrailEffects(piece);
    }

    protected override void OnAppeared()
    {
        PlayState("Spawn");
        PlayPieceEffect(Piece.Type, SpawnEffect, "Spawn", attachToPiece: true);
    }
}

/// <summary>Shines over its picture with a second one.</summary>
public abstract class GlowingPieceView : SpecialPieceView
{
    List<Picture> _effectSpriteRenderers = [];

    protected override void UpdateSprite(PieceType type, PieceColor color)
    {
        base.UpdateSprite(type, color);
        ShowSprite(InGameAssetPaths.Sprites.Pieces.Common, GetSpriteName(type, color) + "_ef", _effectSpriteRenderers);
    }
}

/// <summary>Takes a row, or turned by a quarter a column.</summary>
public sealed class SpecialKickPieceView : GlowingPieceView
{
    Node _rotationObject = null!;

    protected override string GetSpriteName(PieceType type, PieceColor color) =>
        string.Format(InGameAssetPaths.Sprites.Pieces.Kick, color.ToString().ToLowerInvariant());

    protected override void UpdateSprite(PieceType type, PieceColor color)
    {
        if (type == PieceType.KickVertical) _rotationObject.Place.LocalAngles = new(0, 0, 90);
        base.UpdateSprite(type, color);
    }
}

/// <summary>Takes the pieces around it.</summary>
public sealed class SpecialPunchPieceView : GlowingPieceView
{
    protected override string GetSpriteName(PieceType type, PieceColor color) =>
        string.Format(InGameAssetPaths.Sprites.Pieces.Punch, color.ToString().ToLowerInvariant());
}

/// <summary>Takes all pieces of a colour, and looks alike in every colour itself.</summary>
public sealed class SpecialFirePieceView : SpecialPieceView
{
    protected override string GetSpriteName(PieceType type, PieceColor color) => InGameAssetPaths.Sprites.Pieces.Spirit;
}
