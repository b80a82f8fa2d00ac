/*
 * Places a piece of furniture in the room and, if it has seat columns, offers them as a separate
 * cell group with its own triggers. Setup registers that group with the room and the action
 * creator, and Discard withdraws it again. Between the two, MoveTo positions the piece and its
 * shadow, and the view-mode methods switch the clip between idling and rest.
 */
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Hideout;

/// <summary>A piece of furniture. Some have a seat: a group of cells of their own, on which couriers sit.</summary>
public sealed class LayoutElementFurnitureView : LayoutElementView, IConditionalElement, IFurnitureLayoutElement
{
    int _columns, _rows, _seatColumn, _seatColumns;
    float _seatHeight;
    string _way = "", _sound = "";
    bool _isFlat;
    Picture? _shadowRenderer;
    Node _sitters = null!;
    [States("Put", "Wait")]
    ClipPlayer _animation = null!;
    [States("Tap")]
    ClipPlayer _rootAnimation = null!;
    Particles _sparks = null!;

    public CellGroup[] IncludeGroups { get; private set; } = [];
    public IReadOnlyList<IActionTrigger> Conditionals { get; private set; } = [];
    public bool HasInnerSpace => _seatColumns > 0;
    protected override CellIndex Footprint => (_columns, _rows);
    public override bool IsFlat => _isFlat;

    public override void Setup(LayoutElementIdentify identify)
    {
        base.Setup(identify);
        if (!HasInnerSpace) return;
        // Shifts the sitters' node right by whole cells: with _seatColumn 2, by two cell widths.
        // The seat's own cells thus need not start at the furniture's first column.
        _sitters.Place.LocalPosition = new(GridCoordinates.Width * _seatColumn, _seatHeight, 0);
        var seat = new CellGroup(LayoutId + "_1", (_seatColumns, _rows));
        IncludeGroups = [seat];
        Conditionals = [new FurnitureCellActionTrigger(seat, _sitters), new OnFurnitureActionTrigger(seat, "", _way)];
        Room.AddGroup(seat.Id, _sitters);
        HideoutServices.ActionCreator.AddCellGroups(IncludeGroups);
    }

    public override void MoveTo(CellGroup group, CellIndex anchor)
    {
        base.MoveTo(group, anchor);
        if (_shadowRenderer is null) return;
        // Under the ground's shadow root the shadow no longer follows this node, so its position
        // is copied after every move.
        _shadowRenderer.Node.MoveTo(Room.GroundShadowRoot);
        _shadowRenderer.Place.Position = Place.Position;
    }

    /// <summary>Starts the idle animation, such as a flickering lantern, at a random point, so that equal pieces don't move in step.</summary>
    public override void StartViewModeAnimation()
    {
        _animation.Play("Wait");
        if (_animation["Wait"] is { Loops: true } state) state.Time = Dice.Shared.Range(0, state.Length);
    }

    public override void StopViewModeAnimation() => _animation.Play("Put");

    /// <summary>Reacts to a tap.</summary>
    public void React()
    {
        if (IsFlat) return;
        var box = GetSpriteAABB();
        // One unit below the top edge: a box reaching up to 5 puts the sparks at 4.
        _sparks.Place.Position = new(box.Center.X, box.Max.Y - 1, 0);
        _sparks.Node.Active = true;
        _sparks.Play();
        _rootAnimation.Play("Tap");
        AudioMixerOperator.PlaySe(SoundCatalogue.Se.Root + _sound);
    }

    public override void Discard()
    {
        // Once moved to the shadow root, the shadow wouldn't go with this node, so it is destroyed
        // separately.
        _shadowRenderer?.Node.Destroy();
        if (HasInnerSpace)
        {
            foreach (var seat in IncludeGroups) Room.RemoveGroup(seat.Id);
            HideoutServices.ActionCreator.RemoveCellGroups(IncludeGroups);
        }
        base.Discard();
    }
}
