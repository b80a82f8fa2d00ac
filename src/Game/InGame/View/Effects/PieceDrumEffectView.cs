namespace Ostra.InGame.View;

/// <summary>A drum's lid flies off, in the drum's colour.</summary>
public class PieceDrumEffectView : PieceEffectView
{
    Picture _lidSpriteRenderer = null!;

    protected virtual string Sheet => InGameAssetPaths.Sprites.Pieces.Traps.DrumLid;
    protected virtual string SpriteName => InGameAssetPaths.Sprites.Pieces.Traps.DrumEffect;

    public override void Setup(Vector3 localPosition, PieceColor color)
    {
        base.Setup(localPosition, color);
        if (ResourceLoader.LoadAtlasSprite(Sheet, string.Format(SpriteName, color.ToString().ToLowerInvariant())) is { } lid)
            _lidSpriteRenderer.Sprite = lid;
    }
}

/// <inheritdoc/>
public sealed class PieceLargeDrumEffectView : PieceDrumEffectView
{
    protected override string Sheet => InGameAssetPaths.Sprites.Pieces.Traps.BigDrumLid;
    protected override string SpriteName => InGameAssetPaths.Sprites.Pieces.Traps.BigDrumEffect;
}
