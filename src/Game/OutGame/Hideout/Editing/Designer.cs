using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Hideout;

/// <summary>Turns what the player does in the room into orders for the editor, and shows what comes of it.</summary>
public sealed partial class Designer : RoomView
{
    GridView _ground = null!;
    LayoutElementFloatUIView _floatUIView = null!;
    AnimationButtonPallet _animationButtonPallet = null!;
    ScreenShotCameraView _screenShotCameraView = null!;
    readonly ReactiveProperty<bool> _canSave = new(true);
    CellIndex? _lastSnappedCell;

    public bool IsEditMode { get; private set; }

    /// <summary>Not while something is in hand that can't stand where it is.</summary>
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
        // The list of hideouts shows it before anything was saved.
        if (isFirstVisit) Node.Run(() => _screenShotCameraView.PublishScreenShot(Store.GetLocationStatus().HomeLocationId, Node.Life));
    }

    /// <summary>Back from a visit or from another of the player's hideouts.</summary>
    public void Arrive()
    {
        _hideoutCameraOperator.Arrive();
        Refresh();
    }

    /// <summary>Half a room must not be saved in the place of the whole one: the way leads to the title.</summary>
    protected override void OnBroken(Exception failure) =>
        HideoutErrorHandler.ShowError(failure, LocalizedText.Get("hideout-scene-starter-on-start-error-title"),
            LocalizedText.Get("hideout-scene-starter-on-start-error-description"));

    /// <summary>The room as it was stored.</summary>
    public void Reload() => HideoutServices.ActionCreator.LoadLayout(false);

    public void SetEditMode(bool isEditing)
    {
        IsEditMode = _gestures.IsEditMode = isEditing;
        if (!isEditing) _editor.LetGo();
        Refresh();
    }

    public void ShowWall(bool isShown) => _hideoutCameraOperator.ShowsWall = isShown;

    /// <summary>Something is in the player's hand.</summary>
    public bool HoldsElement => _editor.Selected.CurrentValue is not null;

    /// <summary>Puts down what is in hand, or away where it can't stand.</summary>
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

    /// <returns>Why it can't come into the room.</returns>
    public StagingRejectReason Pick(OwnedLayoutElement owned)
    {
        var refusal = _editor.Pick(owned, GridCoordinates.WorldToCell(_hideoutCameraOperator.Middle));
        if (owned.Category == HideoutResourceCategory.Background) _backgroundView.Show(owned.OwnedResource.ResourceId);
        else FindRoom();
        Refresh();
        return refusal;
    }

    /// <summary>Something new appears where there is room for it, as near to the middle as can be and rather in front of others.</summary>
    void FindRoom()
    {
        if (_editor.Selected.CurrentValue is not { } element || _editor.CanDetermine()) return;
        var (ground, start) = (Store.FindCellGroup(LayoutModel.GroundGroupId)!, element.AnchorIndex);
        var middle = GridCoordinates.CellToWorld(start);
        foreach (var cell in ground.Cells.Select(cell => cell.Index)
            .OrderBy(index => Vector2.Distance(GridCoordinates.CellToWorld(index), middle) + (index.Y > start.Y ? 5 : 0)))
        {
            _editor.Drag(ground, cell);
            if (_editor.CanDetermine()) return;
        }
        _editor.Drag(ground, start);
    }

    protected override void OnTap(LayoutElementView element)
    {
        if (!IsEditMode) base.OnTap(element);
        // What is in hand is put down before something else is taken up.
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

    /// <summary>Where furniture is in its way a courier takes a seat, if there is one.</summary>
    (CellGroup Group, CellIndex Cell) FindPlace(LayoutElementView element, Vector2 to)
    {
        var (ground, cell) = (Store.FindCellGroup(LayoutModel.GroundGroupId)!, GridCoordinates.WorldToCell(to + GridCoordinates.HalfCell));
        if (element.Category == LayoutElementCategory.Furniture) return (ground, cell);
        foreach (var furniture in Views.OfType<LayoutElementFurnitureView>().Where(view => view.HasInnerSpace)
            .OrderByDescending(view => view.Render.ViewOrder))
        {
            var seat = furniture.IncludeGroups[0];
            var origin = IHideoutSceneContext.Current.GroupNodes[seat.Id].Place.Position;
            var place = GridCoordinates.WorldToCellUnclamped(to + GridCoordinates.HalfCell, new(origin.X, origin.Y));
            var nearest = seat.KeepInside(place, element);
            if (nearest == place
                || element.NeedCellIndexes.Any(offset => ReferenceEquals(ground.GetCell(cell + offset)?.Occupant, furniture)))
                return (seat, nearest);
        }
        return (ground, cell);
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

    /// <summary>Which there are depends on where the courier is.</summary>
    void OfferPoses(LayoutElementView? selected) =>
        _animationButtonPallet.UpdateTarget(selected as IPoseElement, selected is null ? [] : PlacementEditor.PossibleActions(selected));

    /// <summary>Everything that can be seen follows the store, after any change.</summary>
    protected override void Refresh()
    {
        var selected = _editor.Selected.CurrentValue as LayoutElementView;
        foreach (var view in Views)
        {
            view.Render.IsSelect = view == selected;
            if (IsEditMode) view.StopViewModeAnimation();
            else view.StartViewModeAnimation();
            // Also of a scene that has only just begun.
            view.ChangeColorState(selected is null ? ColorState.Default : view == selected ? ColorState.Select : ColorState.NotSelect);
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

    /// <summary>Seats are for couriers.</summary>
    static IEnumerable<CellGroup> GroupsFor(LayoutElementView? selected) => IHideoutSceneContext.Current.GroupNodes.Keys
        .Where(id => id == LayoutModel.GroundGroupId || selected is LayoutElementCharacterView).Select(Store.FindCellGroup).OfType<CellGroup>();

    static void Play(string sound) => AudioMixerOperator.PlaySe(SoundCatalogue.Se.Root + sound);
}
