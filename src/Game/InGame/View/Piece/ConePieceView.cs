using Shared.Audio;

namespace Ostra.InGame.View.Piece;

/// <summary>A cone stands in the way until an effect reaches its cell.</summary>
public sealed class ConePieceView : PieceView
{
    bool _isSpawned;

    protected override void UpdateSprite(PieceType type, PieceColor color) { }
    protected override string GetIdleStateName() => _isSpawned ? base.GetIdleStateName() : "Spawn";

    protected override void PlaySpawnTrailEffects(PieceModel piece)
    {
        base.PlaySpawnTrailEffects(piece);
        Node.Run(async () =>
        {
            await PlayStateAsync("Spawn");
            _isSpawned = true;
            PlayState(GetIdleStateName());
        });
    }

    protected override async Task PlayDeleteAsync()
    {
        _isKillLocked = true;
        await WaitBeforeDeleteAsync();
        if (CreateEffect<PieceEffectView>(InGameResourcePaths.KillTrap) is { } effect)
        {
            effect.Setup(Place.LocalPosition, Node.Layer);
            effect.Play("Kill");
        }
        BattleSound.Play(SoundCatalogue.Group.Se.Gimmick, SoundCatalogue.Se.PuzzleGimmickCone);
        await PlayStateAsync("Kill");
        CompleteDelete();
    }
}
