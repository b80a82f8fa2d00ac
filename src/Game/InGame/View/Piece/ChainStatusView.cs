using Shared.Audio;

namespace Ostra.InGame.View.Piece;

/// <summary>Chains around a piece. Each hit takes one away; without the last the piece is free.</summary>
public sealed class ChainStatusView : PieceStatusView
{
    const float ScaleOnBox = .85f;

    ChainStatusModel? _chainStatus;
    int _lastCount;

    public override void Setup(IPieceStatusModel status, PieceModel owner)
    {
        _chainStatus = status as ChainStatusModel;
        _lastCount = _chainStatus?.CurrentViewStrength.CurrentValue ?? 0;
        base.Setup(status, owner);
        if (owner.Type == PieceType.TrapWoodenBox) Place.LocalScale = new(ScaleOnBox, ScaleOnBox, 1);
        ShowSprite();
        // Skip the initial strength, which is no hit.
        _chainStatus?.CurrentViewStrength.Skip(1).Subscribe(_ => Refresh(withEffect: true)).AddTo(this);
    }

    public override void Spawn()
    {
        if (_chainStatus is { PlaySpawn: true }) PlayThenIdle($"Spawn_{_lastCount:00}");
    }

    protected override Sprite? GetSprite() =>
        ResourceLoader.LoadAtlasSprite(InGameResourcePaths.ChainSprites, string.Format(InGameResourcePaths.ChainSprite, _lastCount));

    protected override void Refresh(bool withEffect)
    {
        var count = _chainStatus?.CurrentViewStrength.CurrentValue ?? 0;
        if (withEffect && count is >= 0 and <= 2)
        {
            BattleSound.Play(SoundCatalogue.Group.Se.Gimmick, SoundCatalogue.Se.PuzzleGimickChainBreak);
            var path = count == 0 ? InGameResourcePaths.KillPieceStatusChain
                : string.Format(InGameResourcePaths.ChangePieceStatusChain, count);
            EventBus.Instance.Publish(new PlayEffectMessage(path, Owner.Id, Vector3.One));
        }
        var isWorn = count < _lastCount;
        _lastCount = count;
        if (count > 0) ShowSprite();
        if (!isWorn) return;
        if (count > 0)
        {
            if (count <= 2) _animation.Play($"Change_{count:00}");
            return;
        }
        // Don't wait for the animation: the piece can fall already, and may leave the board before it ends.
        EventBus.Instance.Publish(new PieceStatusDamageMessage(PieceStatusModel, Place.Position.Flat()));
        _animation.Play("Kill", Node.Destroy);
    }
}
