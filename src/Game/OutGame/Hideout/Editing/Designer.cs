using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Hideout;

/// <summary>Turns the player's gestures in the room into calls to the editor, and shows the result.</summary>
public sealed partial class Designer : RoomView
{
    GridView _ground = null!;
    LayoutElementFloatUIView _floatUIView = null!;
    AnimationButtonPallet _animationButtonPallet = null!;
    ScreenShotCameraView _screenShotCameraView = null!;
    readonly ReactiveProperty<bool> _canSave = new(true);
    CellIndex? _lastSnappedCell;

    public bool IsEditMode { get; private set; }

    /// <summary>False while the selected element is where it can't be placed.</summary>
    public ReadOnlyReactiveProperty<bool> CanSave => _canSave;

    public override void Setup()
    {
        _ground.Hide();
        _floatUIView.Setup();
        base.Setup();
        _gestures.Drags.Subscribe(drag => OnDrag(drag.Element, drag.To)).AddTo(this);
        _floatUIView.OnDetermine.Subscribe(_ => Determine()).AddTo(this);
        _floatUIView.OnRemove.Subscribe(_ => PutAway()).AddTo(this);
        _animationButtonPallet.OnSelectAnimation.Subscribe(pose =>
            (_editor.Selected.CurrentValue as LayoutElementCharacterView)?.UpdateAnimationState(pose)).AddTo(this);
        _editor.Selected.Subscribe(selected => OnSelected(selected as LayoutElementView)).AddTo(this);
        var isFirstVisit = Store.GetLocationStatus().NeedsMigration;
        HideoutServices.ActionCreator.MigrateLocations();
        HideoutServices.ActionCreator.LoadLayout(false);
        // The list of hideouts shows a picture of the room even if it was never saved.
        if (isFirstVisit) Node.Run(() => _screenShotCameraView.PublishScreenShot(Store.GetLocationStatus().HomeLocationId, Node.Life));
    }

    /// <summary>Shows the room after a visit, or when the player comes from another of their hideouts.</summary>
    public void Arrive()
    {
        _hideoutCameraOperator.Arrive();
        Refresh();
    }

    /// <summary>Leads back to the title, so that an incomplete room can't be saved over the complete one.</summary>
    protected override void OnBroken(Exception failure) =>
        HideoutErrorHandler.ShowError(failure, LocalizedText.Get("hideout-scene-starter-on-start-error-title"),
            LocalizedText.Get("hideout-scene-starter-on-start-error-description"));

    /// <summary>Restores the room as it was saved.</summary>
    public void Reload() => HideoutServices.ActionCreator.LoadLayout(false);

    public void SetEditMode(bool isEditing)
    {
        IsEditMode = _gestures.IsEditMode = isEditing;
        if (!isEditing) _editor.LetGo();
        Refresh();
    }

    public void ShowWall(bool isShown) => _hideoutCameraOperator.ShowsWall = isShown;

    /// <summary>Whether an element is selected.</summary>
    public bool HoldsElement => _editor.Selected.CurrentValue is not null;

    /// <summary>Places the selected element, or puts it away if it can't stay where it is.</summary>
    public void LetGo()
    {
        _editor.LetGo();
        Refresh();
    }

    public void ClearAll()
    {
        _editor.ClearAll();
        Play("hideout_unattachable");
        Refresh();
    }

    /// <returns>Why it can't be added to the room; None if it was added.</returns>
    public StagingRejectReason Pick(OwnedLayoutElement owned)
    {
        var refusal = _editor.Pick(owned, GridCoordinates.WorldToCell(_hideoutCameraOperator.Middle));
        if (owned.Category == HideoutResourceCategory.Background) _backgroundView.Show(owned.OwnedResource.ResourceId);
        else FindRoom();
        Refresh();
        return refusal;
    }

    /// <summary>Moves a new element to free cells near the middle of the view, preferably in front of it.</summary>
    void FindRoom()
    {
        if (_editor.Selected.CurrentValue is not { } element || _editor.CanDetermine()) return;
        var ground = Store.FindCellGroup(LayoutModel.GroundGroupId)!;
        var start = element.AnchorIndex;
        var middle = GridCoordinates.CellToWorld(start);
        foreach (var cell in ground.Cells.Select(cell => cell.Index).OrderBy(Rank))
        {
            _editor.Drag(ground, cell);
            if (_editor.CanDetermine()) return;
        }
        _editor.Drag(ground, start);

        float Rank(CellIndex index)
        {
            var distance = Vector2.Distance(GridCoordinates.CellToWorld(index), middle);
            return index.Y > start.Y ? distance + 5 : distance;
        }
    }

    protected override void OnTap(LayoutElementView element)
    {
        if (!IsEditMode) base.OnTap(element);
        // The selected element has to be placed before another can be selected.
        else if (_editor.Selected.CurrentValue is null)
        {
            _editor.Select(element);
            Refresh();
        }
    }

    /// <summary>The element snaps from cell to cell, and couriers onto seats.</summary>
    void OnDrag(LayoutElementView element, Vector2 to)
    {
        var (group, cell) = FindPlace(element, to);
        if (cell == _lastSnappedCell && group.Id == element.OnGroupId) return;
        _editor.Drag(group, cell);
        _lastSnappedCell = cell;
        Play("se_select");
        OfferPoses(element);
        Refresh();
    }

    /// <summary>Finds the cell for a dragged element. A courier that is dragged onto furniture with a seat gets a place on the seat.</summary>
    (CellGroup Group, CellIndex Cell) FindPlace(LayoutElementView element, Vector2 to)
    {
        var ground = Store.FindCellGroup(LayoutModel.GroundGroupId)!;
        var cell = GridCoordinates.WorldToCell(to + GridCoordinates.HalfCell);
        if (element.Category == LayoutElementCategory.Furniture) return (ground, cell);
        foreach (var furniture in Views.OfType<LayoutElementFurnitureView>().Where(view => view.HasInnerSpace)
            .OrderByDescending(view => view.Render.ViewOrder))
        {
            var seat = furniture.IncludeGroups[0];
            var origin = IHideoutSceneContext.Current.GroupNodes[seat.Id].Place.Position;
            var place = GridCoordinates.WorldToCellUnclamped(to + GridCoordinates.HalfCell, new(origin.X, origin.Y));
            var nearest = seat.KeepInside(place, element);
            if (nearest == place || IsOver(furniture)) return (seat, nearest);
        }
        return (ground, cell);

        bool IsOver(LayoutElementFurnitureView furniture) =>
            element.NeedCellIndexes.Any(offset => ReferenceEquals(ground.GetCell(cell + offset)?.Occupant, furniture));
    }

    void Determine()
    {
        var element = _editor.Selected.CurrentValue;
        if (_editor.Determine() is not { } action) return;
        if (action != HideoutActionType.Non) (element as LayoutElementCharacterView)?.FireActionEffect(action);
        Play(action switch
        {
            HideoutActionType.Non or HideoutActionType.Always => "se_collect",
            HideoutActionType.Set => "se_action_effect2",
            _ => "se_action_effect1"
        });
        Refresh();
    }

    void PutAway()
    {
        _editor.PutAway();
        Play("se_close");
        Refresh();
    }

    void OnSelected(LayoutElementView? selected)
    {
        _gestures.Selected = selected;
        _lastSnappedCell = selected?.AnchorIndex;
        _floatUIView.ChangeTarget(selected);
        if (_gestures.BlockMode != GestureBlockMode.All) _gestures.Free();
        OfferPoses(selected);
    }

    /// <summary>Updates the pose buttons: which moves are possible depends on where the courier is.</summary>
    void OfferPoses(LayoutElementView? selected) =>
        _animationButtonPallet.UpdateTarget(selected as IPoseElement, selected is null ? [] : PlacementEditor.PossibleActions(selected));

    /// <summary>Updates everything that is visible after a change.</summary>
    protected override void Refresh()
    {
        var selected = _editor.Selected.CurrentValue as LayoutElementView;
        foreach (var view in Views)
        {
            view.Render.IsSelect = view == selected;
            if (IsEditMode) view.StopViewModeAnimation();
            else view.StartViewModeAnimation();
            // Comes last, as the lines above can create the view of a joint action, which needs this colour, too.
            view.ChangeColorState(ColorOf(view, selected));
        }
        IHideoutSceneContext.Current.RenderSorter.Sort();
        var canStand = _editor.CanDetermine();
        _canSave.Value = selected is null || canStand;
        if (selected is not null)
        {
            _floatUIView.UpdateDetermineState(canStand);
            _hideoutCameraOperator.KeepInView(_floatUIView.AreaOf(selected));
        }
        if (IsEditMode) _ground.Show(CellMarks.Of(selected), GroupsFor(selected));
        else _ground.Hide();
    }

    static ColorState ColorOf(LayoutElementView view, LayoutElementView? selected)
    {
        if (selected is null) return ColorState.Default;
        return view == selected ? ColorState.Select : ColorState.NotSelect;
    }

    /// <summary>Returns the floor and, for couriers, the seats.</summary>
    static IEnumerable<CellGroup> GroupsFor(LayoutElementView? selected) => IHideoutSceneContext.Current.GroupNodes.Keys
        .Where(id => id == LayoutModel.GroundGroupId || selected is LayoutElementCharacterView).Select(Store.FindCellGroup).OfType<CellGroup>();

    static void Play(string sound) => AudioMixerOperator.PlaySe(SoundCatalogue.Se.Root + sound);
}
