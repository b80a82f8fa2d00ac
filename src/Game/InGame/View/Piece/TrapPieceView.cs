namespace Ostra.InGame.View.Piece;

/// <summary>A drum, smoke or crate: it shows every hit that it takes, and breaks with the last.</summary>
public abstract class TrapPieceView<TModel> : PieceView where TModel : TrapPieceModel
{
    protected TModel _trapModel = null!;
    protected bool _isSpawned, _isBreaking;

    protected int HitPoints => _trapModel.CurrentViewStrength.CurrentValue;
    protected virtual PieceColor TrapColor => PieceColor.None;
    protected abstract string Sheet { get; }
    protected virtual bool NeedsPlaySpawn => true;
    bool MaySpawn => Piece.PlaySpawn || !NeedsPlaySpawn;

    public override void Setup(PieceModel piece, IReadOnlyList<PieceView> allViews)
    {
        _trapModel = (TModel)piece;
        base.Setup(piece, allViews);
    }

    protected override void PlaySpawnTrailEffects(PieceModel piece)
    {
        base.PlaySpawnTrailEffects(piece);
        ShowSprite(Sheet, GetSpriteName(piece.Type, piece.Color), _spriteRenderers);
        // Skip the initial strength, which is no hit.
        _trapModel.CurrentViewStrength.Skip(1).Subscribe(_ => ShowHit()).AddTo(this);
        if (Board.IsReady.CurrentValue && MaySpawn)
            Node.Run(async () =>
            {
                await PlayStateAsync("Spawn");
                _isSpawned = true;
                PlayState(GetIdleStateName());
            });
        else
        {
            _isSpawned = true;
            PlayState("Idle");
        }
    }

    protected override void UpdateSprite(PieceType type, PieceColor color) { }

    protected override string GetIdleStateName() => _isSpawned ? base.GetIdleStateName() : "Spawn";

    /// <summary>Shows a hit, delayed by the piece's place in the wave that hits it.</summary>
    void ShowHit()
    {
        if (HitPoints < 1 || _isBreaking || !Board.IsReady.CurrentValue) return;
        Later.Call(.1f * Piece.DeleteDelay, () =>
        {
            if (_isBreaking) return;
            ShowSprite(Sheet, GetSpriteName(Piece.Type, Piece.Color), _spriteRenderers);
            PlayState(GetChangeStateName());
            PlayChangeEffect();
        }, Node);
    }

    protected virtual string GetChangeStateName() => HitPoints == 1 ? "Change_01" : "Change_02";
    protected abstract void PlayChangeEffect();
    protected abstract void PlayKillEffect();

    protected override async Task PlayDeleteAsync()
    {
        _isBreaking = _isKillLocked = true;
        await WaitBeforeDeleteAsync();
        PlayKillEffect();
        await PlayStateAsync("Kill");
        CompleteDelete();
    }

    protected void PlayEffect(string path, string state)
    {
        if (CreateEffect<PieceEffectView>(path) is not { } effect) return;
        effect.Setup(Place.LocalPosition, Node.Layer);
        if (effect is PieceDrumEffectView) effect.Setup(Place.LocalPosition, TrapColor);
        effect.Play(state);
    }

    protected static string NameOf(string plain, string colored, PieceColor color, int number) =>
        color == PieceColor.None ? string.Format(plain, number) : string.Format(colored, color.ToString().ToLowerInvariant(), number);
}
