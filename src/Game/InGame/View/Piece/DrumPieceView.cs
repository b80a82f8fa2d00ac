using Shared.Audio;
using Traps = Ostra.InGame.InGameAssetPaths.Sprites.Pieces.Traps;

namespace Ostra.InGame.View.Piece;

/// <summary>A drum loses its lid with the last hit but one.</summary>
public sealed class DrumPieceView : TrapPieceView<DrumPieceModel>
{
    protected override string Sheet => Traps.Drum;
    protected override PieceColor TrapColor => _trapModel.TrapColor;
    protected override string GetSpriteName(PieceType type, PieceColor color) =>
        NameOf(Traps.DrumOfStrength, Traps.DrumOfColor, TrapColor, HitPoints);

    protected override void PlayChangeEffect()
    {
        var isLast = HitPoints == 1;
        PlayEffect(isLast ? InGameResourcePaths.Change01TrapDrum : InGameResourcePaths.Change02TrapDrum, "Show");
        BattleSound.Play(SoundCatalogue.Group.Se.Gimmick, isLast ? SoundCatalogue.Se.PuzzleGimickDrumBreak : SoundCatalogue.Se.PuzzleGimickDrumOpenbreak);
    }

    protected override void PlayKillEffect()
    {
        PlayEffect(InGameResourcePaths.KillTrap, "Kill");
        BattleSound.Play("SE", SoundCatalogue.Se.PuzzleGimickDrumBreak);
    }
}

/// <summary>Smoke that becomes thinner with each hit, and can become thicker again.</summary>
public sealed class SmokePieceView : TrapPieceView<SmokePieceModel>
{
    protected override string Sheet => Traps.Smoke;
    protected override string GetSpriteName(PieceType type, PieceColor color) => string.Format(Traps.SmokeOfStrength, HitPoints);
    protected override string GetChangeStateName() => "Change_01";

    protected override void PlayChangeEffect()
    {
        PlayEffectHere(InGameResourcePaths.SpawnTrapSmoke, Node.Layer);
        BattleSound.Play(SoundCatalogue.Group.Se.Gimmick, SoundCatalogue.Se.GimmickSmokeReduce);
    }

    protected override void PlayKillEffect()
    {
        PlayEffect(InGameResourcePaths.KillTrapSmoke, "Kill");
        BattleSound.Play("SE", SoundCatalogue.Se.GimmickSmokeReduce);
    }
}

/// <summary>A crate loses its tape, then splinters. It falls and is swapped like a piece.</summary>
public sealed class WoodenBoxPieceView : TrapPieceView<WoodenBoxPieceModel>
{
    protected override string Sheet => Traps.Box;
    protected override PieceColor TrapColor => _trapModel.TrapColor;
    protected override bool NeedsPlaySpawn => false;
    protected override string GetSpriteName(PieceType type, PieceColor color) =>
        NameOf(Traps.BoxOfStrength, Traps.BoxOfColor, TrapColor, HitPoints);

    string ChangeEffectPath =>
        InGameResourcePaths.Change01TrapBox + (TrapColor == PieceColor.None ? "" : "_" + TrapColor.ToString().ToLowerInvariant());

    public override void Setup(PieceModel piece, IReadOnlyList<PieceView> allViews)
    {
        piece.SetTouchable(true);
        base.Setup(piece, allViews);
    }

    protected override void PlayChangeEffect()
    {
        var isLast = HitPoints == 1;
        PlayEffect(isLast ? ChangeEffectPath : InGameResourcePaths.Change02TrapBox, "Show");
        BattleSound.Play(SoundCatalogue.Group.Se.Gimmick, isLast ? SoundCatalogue.Se.PuzzleGimmickBox : SoundCatalogue.Se.PuzzleGimmickBoxTape);
    }

    protected override void PlayKillEffect()
    {
        PlayEffect(ChangeEffectPath, "Kill");
        BattleSound.Play("SE", SoundCatalogue.Se.PuzzleGimmickBox);
    }
}
