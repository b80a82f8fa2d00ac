using Shared.Audio;

namespace Ostra.Nuts.InGame.SortPuzzle.View;

/// <summary>A nut on its way: off a bolt, through the air, and down another one.</summary>
public sealed class PieceView : Component
{
    /// <summary>The drawing order of a flying nut: in front of all that are on a bolt.</summary>
    const int FlyingOrder = 100;

    /// <summary>The drawing order of a nut on a bolt. The bolt itself is behind its lowest nut.</summary>
    static int OrderOn(int slot) => slot + 1;

    Node _pieceScaleOrigin = null!, _thread = null!;
    PieceSkinView _hiddenPlaceholder = null!;
    Particles _showEffect = null!;
    SortGroup _group = null!;
    PieceSkinView? _skin;
    /// <summary>The bolt on which the nut rests, and the bolt on whose thread it is, even while it is being screwed up or down.</summary>
    PieceContainerView? _container, _threadOf;
    Tween? _move, _reveal;

    public PieceModel Model { get; private set; } = null!;

    /// <summary>Whether the nut is on its way to another bolt.</summary>
    public bool IsMoving { get; private set; }
    public Color Color => Skin.Color;

    static ParameterData Data => NutParameter.Now;
    PieceSkinView Skin => _skin!;
    PieceSkinView Seen => Model.IsHidden ? _hiddenPlaceholder : Skin;

    public void Setup(PieceModel model)
    {
        Model = model;
        _skin = ResourceLoader.LoadNutsPieceSkinView(model.ColorId)!.Create<PieceSkinView>(_pieceScaleOrigin);
        SetHidden(model.IsHidden, animate: false);
        model.HiddenChanged += SetHidden;
    }

    /// <summary>Puts the nut on a bolt at once, whatever it was doing.</summary>
    public void SetPosition(PieceContainerView container, int slot)
    {
        // A nut that stays on its bolt must not end that bolt's effects.
        if (_container != container) Leave();
        Place.Position = container.GetPiecePutPosition(slot);
        SitOn(container, slot);
    }

    /// <summary>Unscrews the nut from its bolt and lets it hover above.</summary>
    public void QuenbyPickFromContainer(PieceContainerView container)
    {
        Leave();
        _group.Order = FlyingOrder;
        var seconds = Data.QuenbyPickUpPieceToSelectPointDuration;
        _move = new Sequence()
            .Then(Node.MoveWorld(container.PieceSelectedPoint, seconds).Ease(Data.QuenbyPickUpPieceMoveEase))
            .With(Skin.DORotate(down: false, seconds, Ease.OutSine))
            .Call(Skin.Float).Of(Node);
        VibrationService.Play(VibrateType.Medium);
        Later.Call(Data.QuenbyPickUpPieceSEDelay, () => AudioMixerOperator.PlaySe(SoundCatalogue.Se.MiniGame.NutsPick), Node);
    }

    static float SecondsFor(float distance, bool isPickedPiece)
    {
        var data = Data;
        return isPickedPiece
            ? Seconds(data.QuenbyMovePieceSpeedType, data.QuenbyMovePieceSpeed, data.QuenbyMovePieceDuration)
            : Seconds(data.QuenbyMoveOtherPieceSpeedType, data.QuenbyMoveOtherPieceSpeed, data.QuenbyMoveOtherPieceDuration);

        float Seconds(PieceMoveSpeedType type, float speed, float duration) => type == PieceMoveSpeedType.Speed ? distance / speed : duration;
    }

    /// <summary>Lets the nut fly to a bolt and screws it down to its place.</summary>
    /// <param name="isPickedPiece">Whether the player has lifted this nut. If not, it follows the lifted one and is still on its bolt.</param>
    public void QuenbyPutToContainerDelayed(float delay, PieceContainerView source, PieceContainerView destination, int slot,
        bool isPickedPiece)
    {
        Leave();
        var data = Data;
        var flight = new Sequence();
        var changesBolt = source != destination;
        IsMoving = changesBolt;
        if (delay > 0) flight.Pause(delay);
        flight.Call(() => _group.Order = FlyingOrder);
        if (!isPickedPiece)
        {
            var rise = data.QuenbyMoveUpOtherPieceToSelectPointDuration;
            flight.Then(Node.MoveWorld(source.PieceSelectedPoint, rise).Ease(data.QuenbyMoveUpOtherPieceMoveEase))
                .With(Skin.DORotate(down: false, rise, Ease.Linear));
        }
        flight.Call(() => _threadOf = null);
        var hoverPoint = destination.PieceSelectedPoint;
        // A nut that is put back before it has risen fully finishes rising first.
        if (changesBolt || Vector3.DistanceSquared(Place.Position, hoverPoint) > 1e-4f)
        {
            var seconds = changesBolt ? SecondsFor(Vector3.Distance(source.PieceSelectedPoint, hoverPoint), isPickedPiece) : data.PutBackSeconds;
            flight.Then(Node.MoveWorld(hoverPoint, seconds).Ease(isPickedPiece ? data.QuenbyMovePieceEase : data.QuenbyMoveOtherPieceEase));
        }
        flight.Call(() =>
        {
            AudioMixerOperator.PlaySe(SoundCatalogue.Se.MiniGame.NutsSpin);
            if (isPickedPiece && changesBolt) VibrationService.Play(VibrateType.Medium);
            _threadOf = destination;
            _group.Order = OrderOn(slot);
        });
        flight.Then(Node.MoveWorld(destination.GetPiecePutPosition(slot), data.QuenbyPutPieceDuration).Ease(data.QuenbyPutPieceMoveEase))
            .With(Skin.DORotate(down: true, data.QuenbyPutPieceDuration, data.QuenbyPutPieceRotateEase));
        _move = flight.OnEnd(() =>
        {
            SitOn(destination, slot);
            Skin.PlayPutEffects();
            AudioMixerOperator.PlaySe(SoundCatalogue.Se.MiniGame.NutsPut);
            destination.CheckClearEffect();
        }).Of(Node);
        if (isPickedPiece && !changesBolt) VibrationService.Play(VibrateType.Medium);
    }

    /// <summary>For the beginning of a stage: lets the nut appear above its bolt and screws it down.</summary>
    public Tween Enter(PieceContainerView container, int slot)
    {
        var data = Data;
        Node.Active = true;
        Place.Position = container.PieceMoveWaypoint;
        Place.LocalScale = Vector3.Zero;
        _threadOf = container;
        return new Sequence()
            .Then(Node.Scale(1, data.PutPieceEffect03ScaleDuration).Ease(data.PutPieceEffect03ScaleEase))
            .With(Seen.DORotate(down: true, data.PutPieceEffect03ScaleDuration, Ease.Linear))
            .Then(Node.MoveWorld(container.GetPiecePutPosition(slot), data.PutPieceEffect03PutDuration).Ease(data.PutPieceMoveEase))
            .With(Seen.DORotate(down: true, data.PutPieceEffect03PutDuration, data.PutPieceRotateEase))
            .OnEnd(() => AudioMixerOperator.PlaySe(SoundCatalogue.Se.MiniGame.NutsPut)).Of(Node);
    }

    /// <summary>Shows the piece of thread that comes out of the nut, as long as the bolt reaches above it.</summary>
    protected override void OnLateUpdate() => _thread.Active = _threadOf is { } bolt && Place.Position.Y < bolt.ThreadTop;

    void Leave()
    {
        _move?.Kill();
        Skin.Rest();
        _container?.RemovePiece(this);
        _container = null;
        IsMoving = false;
    }

    void SitOn(PieceContainerView container, int slot)
    {
        _container = container;
        _threadOf = container;
        IsMoving = false;
        _group.Order = OrderOn(slot);
        container.AddPiece(this);
    }

    void SetHidden(bool hidden, bool animate)
    {
        _reveal?.Kill();
        _pieceScaleOrigin.Active = !hidden;
        _hiddenPlaceholder.Fade(1, 0).Complete();
        _hiddenPlaceholder.Node.Active = hidden || animate;
        if (hidden || !animate) return;
        _showEffect.StartColor = Color;
        Later.Call(Data.QuenbyShowHiddenEffectDelay, _showEffect.PlayNow, Node);
        _reveal = _hiddenPlaceholder.Fade(0, Data.QuenbyShowHiddenPieceHideDuration).OnEnd(() => _hiddenPlaceholder.Node.Active = false);
    }
}
