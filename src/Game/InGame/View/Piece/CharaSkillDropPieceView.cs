namespace Ostra.InGame.View.Piece;

/// <summary>
/// The piece that a skill piece leaves behind if there is another skill to fire: its own, or that of
/// a piece that was combined with it. It has no courier on it, and fires automatically.
/// </summary>
public sealed class CharaSkillDropPieceView : SkillPieceView
{
    protected override void PlaySpawnTrailEffects(PieceModel piece)
    {
        Node.Run(async () =>
        {
            await PlayStateAsync("Spawn");
            PlayState("Wait");
        });
        base.PlaySpawnTrailEffects(piece);
    }

    protected override void PlayPieceEffect(PieceType type, string path, string state, bool attachToPiece)
    {
        if (CreateEffect<PieceEffectView>(path, attachToPiece ? Node : null) is not { } effect) return;
        effect.Setup(attachToPiece ? Vector3.Zero : Place.LocalPosition, type, _color);
        effect.SetLayer(FocusLayer);
        effect.Play(state);
    }

    protected override async Task PlaySkillAsync()
    {
        var isPlaying = true;
        PlaySkillShape(() => isPlaying = false);
        FocusTargets();
        await DimWhile(() => isPlaying);
        ReleaseTargets();
    }
}
