using Shared.Audio;

namespace Ostra.InGame.View.Piece;

/// <summary>A fall piece (clover), drawn as a parcel. At an exit, it sinks out of the board.</summary>
public sealed class FallPieceView : PieceView
{
    protected override Vector2 LastPosition => _imageTransform?.Place.Position.Flat() ?? base.LastPosition;

    protected override void UpdateSprite(PieceType type, PieceColor color) { }

    protected override void PlaySpawnTrailEffects(PieceModel piece)
    {
        // Start at different times, so that clovers don't sway in unison.
        Later.Call(Dice.Effects.Range(0f, 1f), () =>
        {
            if (!IsMoving && !Piece.IsDeleted) PlayState("Idle");
        }, Node);
        base.PlaySpawnTrailEffects(piece);
    }

    protected override async Task PlayDeleteAsync()
    {
        await WaitBeforeDeleteAsync();
        await PlayStateAsync("Drop");
        CompleteDelete();
    }

    /// <summary>The "Drop" clip calls it.</summary>
    public void PlayDropEffect()
    {
        PlayEffectHere(InGameResourcePaths.DropFallCommon, FocusLayer);
        BattleSound.Play(SoundCatalogue.Group.Se.InGameCommon, SoundCatalogue.Se.PuzzleGimmickClover);
    }
}
