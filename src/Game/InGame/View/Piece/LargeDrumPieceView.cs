using Shared.Audio;
using Traps = Ostra.InGame.InGameAssetPaths.Sprites.Pieces.Traps;

namespace Ostra.InGame.View.Piece;

/// <summary>A large drum, which looks more damaged after every third hit.</summary>
public sealed class LargeDrumPieceView : LargePieceView
{
    /// <summary>The offset from the upper left cell to about the middle of the four.</summary>
    static readonly Vector3 Middle = new(.4f, -.48f, 0);

    LargeDrumPieceModel _trapModel = null!;
    bool _isBreaking;

    int HitPoints => _trapModel.CurrentViewStrength.CurrentValue;

    public override void Setup(ILargePieceModel piece)
    {
        _trapModel = (LargeDrumPieceModel)piece;
        base.Setup(piece);
    }

    protected override void PlaySpawn()
    {
        ShowStage();
        _trapModel.CurrentViewStrength.Skip(1).Subscribe(_ => ShowHit()).AddTo(this);
        if (Board.IsReady.CurrentValue) _anim.Play("Spawn", () => _anim.Play("Idle"));
    }

    void ShowStage()
    {
        var color = _trapModel.TrapColor;
        var stage = (HitPoints + 2) / 3;
        var name = color == PieceColor.None ? string.Format(Traps.BigDrumOfStrength, stage)
            : string.Format(Traps.BigDrumOfColor, color.ToString().ToLowerInvariant(), stage);
        if (ResourceLoader.LoadAtlasSprite(Traps.BigDrum, name) is not { } sprite) return;
        foreach (var picture in _spriteRenderers) picture.Sprite = sprite;
    }

    void ShowHit()
    {
        if (HitPoints < 1 || _isBreaking || !Board.IsReady.CurrentValue) return;
        Later.Call(.1f * Piece.DeleteDelay, () =>
        {
            if (_isBreaking) return;
            ShowStage();
            _anim.Play(HitPoints == 1 ? "Change_01" : "Change_02");
            var losesLid = HitPoints == 3;
            PlayEffect(losesLid ? InGameResourcePaths.Change01TrapBigDrum : InGameResourcePaths.Change02TrapBigDrum, "Show", Vector3.Zero);
            BattleSound.Play(SoundCatalogue.Group.Se.Gimmick,
                losesLid ? SoundCatalogue.Se.PuzzleGimickDrumBreak : SoundCatalogue.Se.PuzzleGimickDrumOpenbreak);
        }, Node);
    }

    protected override async Task PlayDeleteAsync()
    {
        _isBreaking = true;
        if (!Board.IsMoveBonusSkipped)
        {
            await WaitBeforeDeleteAsync();
            PlayEffect(InGameResourcePaths.KillTrapBigDrum, "Kill", Middle);
            BattleSound.Play("SE", SoundCatalogue.Se.PuzzleGimickDrumBreak);
            await _anim.PlayAsTask("Kill", Node.Life);
        }
        CompleteDelete();
    }

    protected override void CompleteDelete()
    {
        if (IsDeleted) return;
        // Only this message counts the drum towards the enemies' clear conditions.
        EventBus.Instance.Publish(new LargePieceDamageMessage(Piece, Place.Position.Flat()));
        base.CompleteDelete();
    }

    void PlayEffect(string path, string state, Vector3 offset)
    {
        if (ResourceLoader.LoadTemplate(path)?.Create<PieceEffectView>(BoardSpace.EffectsOf(Node)) is not { } effect) return;
        effect.Setup(Place.LocalPosition + offset, Node.Layer);
        if (effect is PieceDrumEffectView) effect.Setup(Place.LocalPosition + offset, _trapModel.TrapColor);
        effect.Play(state);
    }
}
