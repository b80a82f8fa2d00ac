namespace Ostra.InGame.View.Piece;

/// <summary>A kick, punch or fire piece. It appears with an effect.</summary>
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

/// <summary>A special piece with a glowing image over its own.</summary>
public abstract class GlowingPieceView : SpecialPieceView
{
    List<Picture> _effectSpriteRenderers = [];

    protected override void UpdateSprite(PieceType type, PieceColor color)
    {
        base.UpdateSprite(type, color);
        ShowSprite(InGameAssetPaths.Sprites.Pieces.Common, GetSpriteName(type, color) + "_ef", _effectSpriteRenderers);
    }
}

/// <summary>Removes a row, or a column if it is turned by 90 degrees.</summary>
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

/// <summary>Removes the pieces around it.</summary>
public sealed class SpecialPunchPieceView : GlowingPieceView
{
    protected override string GetSpriteName(PieceType type, PieceColor color) =>
        string.Format(InGameAssetPaths.Sprites.Pieces.Punch, color.ToString().ToLowerInvariant());
}

/// <summary>Removes all pieces of one colour. It has none itself.</summary>
public sealed class SpecialFirePieceView : SpecialPieceView
{
    protected override string GetSpriteName(PieceType type, PieceColor color) => InGameAssetPaths.Sprites.Pieces.Spirit;
}
