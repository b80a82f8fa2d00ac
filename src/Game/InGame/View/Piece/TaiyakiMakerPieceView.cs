using Shared.Audio;

namespace Ostra.InGame.View.Piece;

/// <summary>The waffle iron bakes one waffle for each hit, and closes when no enemy wants more.</summary>
public sealed class TaiyakiMakerPieceView : PieceView
{
    bool _isSpawned, _isBreaking, _isClosed;

    public override bool StaysAfterDeletion => true;

    protected override void UpdateSprite(PieceType type, PieceColor color) { }

    protected override string GetIdleStateName()
    {
        if (_isClosed) return "Close";
        return _isSpawned ? base.GetIdleStateName() : "Spawn";
    }

    protected override void PlaySpawnTrailEffects(PieceModel piece)
    {
        base.PlaySpawnTrailEffects(piece);
        if (Board.IsReady.CurrentValue)
            Node.Run(async () =>
            {
                await PlayStateAsync("Spawn");
                _isSpawned = true;
                PlayState(GetIdleStateName());
            });
        else _isSpawned = true;
        Board.TargetCountedDown.Subscribe(_ => EventBus.Instance.Publish(new PieceKindClearedMessage(Piece.Type))).AddTo(this);
        Board.TargetTypeCleared.Where(type => type == Piece.Type).Subscribe(_ => CloseMaker()).AddTo(this);
    }

    void CloseMaker()
    {
        if (_isClosed) return;
        _isClosed = true;
        PlayState("Close");
        if (!_isBreaking || IsDeleted) return;
        // The waffle that is being baked still counts.
        Node.Run(async () =>
        {
            await Wait.Frame(Node.Life);
            if (!IsDeleted) CompleteDelete();
        });
    }

    protected override async Task PlayDeleteAsync()
    {
        if (_isClosed) return;
        // Reset these for each waffle, as the board waits for every one.
        _isBreaking = true;
        IsDeleted = false;
        await WaitBeforeDeleteAsync();
        // Another iron has baked the last waffle, or the board has stopped waiting.
        if (_isClosed || IsDeleted) return;
        await PlayStateAsync("Kill");
        if (!_isClosed) PlayState("Idle");
    }

    /// <summary>The "Kill" clip calls it.</summary>
    public void BakeTaiyakiSE() => BattleSound.Play("SE", SoundCatalogue.Se.PieceTaiyakiMake);

    /// <summary>The "Kill" clip calls it when the waffle leaves the iron.</summary>
    public void CreateTaiyaki()
    {
        PlayEffectHere(InGameResourcePaths.KillTrapTaiyaki, FocusLayer);
        BattleSound.Play("SE", SoundCatalogue.Se.PieceTaiyakiGet);
        CompleteDelete();
    }

    /// <summary>Reports the deletion, but keeps the view. If the board had stopped waiting for this waffle, it has been counted already.</summary>
    protected override void CompleteDelete()
    {
        if (!IsDeleted) ReportDeleted();
    }
}
