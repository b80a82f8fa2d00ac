using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Hideout;

/// <summary>Turns what the player does in the room into orders for the editor, and shows what comes of it.</summary>
public sealed class Designer : Component
{
    HideoutCameraOperator _hideoutCameraOperator = null!;
    HideoutGestureHandler _gestures = null!;
    GridView _ground = null!;
    BackgroundView _backgroundView = null!;
    LayoutElementFloatUIView _floatUIView = null!;
    AnimationButtonPallet _animationButtonPallet = null!;
    readonly PlacementEditor _editor = new(new HideoutElementViews());
    CellIndex? _lastSnappedCell;

    static IHideoutStore Store => HideoutServices.Store;
    static LayoutRenderSorter Sorter => IHideoutSceneContext.Current.RenderSorter;

    public bool IsEditMode { get; private set; }
    IEnumerable<LayoutElementView> Views => _editor.Elements.Cast<LayoutElementView>();

    public void Setup()
    {
        _hideoutCameraOperator.ResetCamera();
        _ground.Hide();
        _floatUIView.Setup();
        _gestures.Selector = FetchTouchPositionElement;
        _gestures.Taps.Subscribe(OnTap).AddTo(this);
        _gestures.LongPresses.Subscribe(element => (element as LayoutElementCharacterView)?.OnLongTapViewMode(_gestures)).AddTo(this);
        _gestures.Drags.Subscribe(drag => OnDrag(drag.Element, drag.To)).AddTo(this);
        _floatUIView.OnDetermine.Subscribe(_ => Determine()).AddTo(this);
        _floatUIView.OnRemove.Subscribe(_ => PutAway()).AddTo(this);
        _animationButtonPallet.OnSelectAnimation.Subscribe(pose => (_editor.Selected.CurrentValue as LayoutElementCharacterView)?.UpdateAnimationState(pose)).AddTo(this);
        _editor.Selected.Subscribe(selected => OnSelected(selected as LayoutElementView)).AddTo(this);
        Store.LoadedLayout.Skip(1).Subscribe(layout => Apply(layout!)).AddTo(this);
        HideoutServices.ActionCreator.MigrateLocations();
        HideoutServices.ActionCreator.LoadLayout(false);
    }

    void Apply(LayoutSet layout)
    {
        _editor.ApplyLayout(layout);
        _backgroundView.Show(layout.Background.ResourceId);
        Refresh();
    }

    /// <summary>The room as it was stored.</summary>
    public void Reload() => HideoutServices.ActionCreator.LoadLayout(false);

    public void SetEditMode(bool isEditing)
    {
        IsEditMode = _gestures.IsEditMode = isEditing;
        if (!isEditing) _editor.LetGo();
        Refresh();
    }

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
        FindRoom();
        if (owned.Category == HideoutResourceCategory.Background) _backgroundView.Show(owned.OwnedResource.ResourceId);
        Refresh();
        return refusal;
    }

    /// <summary>Something new appears where there is room for it, as near to the middle as can be and rather in front of others.</summary>
    void FindRoom()
    {
        if (_editor.Selected.CurrentValue is not { } element || _editor.CanDetermine()) return;
        var (ground, start) = (Store.FindCellGroup(LayoutModel.GroundGroupId)!, element.AnchorIndex);
        var middle = GridCoordinates.CellToWorld(start);
        foreach (var cell in ground.Cells.Select(cell => cell.Index).OrderBy(index => Vector2.Distance(GridCoordinates.CellToWorld(index), middle) + (index.Y > start.Y ? 5 : 0)))
        {
            _editor.Drag(ground, cell);
            if (_editor.CanDetermine()) return;
        }
        _editor.Drag(ground, start);
    }

    void OnTap(LayoutElementView element)
    {
        if (!IsEditMode) (element as LayoutElementCharacterView)?.OnSelectViewMode();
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
        _hideoutCameraOperator.KeepInView(element.GetSpriteAABB());
        Refresh();
    }

    (CellGroup Group, CellIndex Cell) FindPlace(LayoutElementView element, Vector2 to)
    {
        if (element.Category != LayoutElementCategory.Furniture)
        {
            foreach (var furniture in Views.OfType<LayoutElementFurnitureView>().Where(view => view.HasInnerSpace).OrderByDescending(view => view.Render.ViewOrder))
            {
                var seat = furniture.IncludeGroups[0];
                var origin = IHideoutSceneContext.Current.GroupNodes[seat.Id].Place.Position;
                var cell = GridCoordinates.WorldToCellUnclamped(to + GridCoordinates.HalfCell, new(origin.X, origin.Y));
                if (seat.Contains(cell) && seat.Contains(cell + (1, 1))) return (seat, cell);
            }
        }
        return (Store.FindCellGroup(LayoutModel.GroundGroupId)!, GridCoordinates.WorldToCell(to + GridCoordinates.HalfCell));
    }

    void Determine()
    {
        var element = _editor.Selected.CurrentValue;
        if (_editor.Determine() is not { } action) return;
        if (action != HideoutActionType.Non) (element as LayoutElementCharacterView)?.FireActionEffect(action);
        Play(action switch { HideoutActionType.Non => "hideout_attachable", HideoutActionType.Set => "se_action_effect2", _ => "se_action_effect1" });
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
        _animationButtonPallet.UpdateTarget(selected as IPoseElement, selected is null ? [] : PlacementEditor.PossibleActions(selected));
    }

    /// <summary>Everything that can be seen follows the store, after any change.</summary>
    void Refresh()
    {
        var selected = _editor.Selected.CurrentValue as LayoutElementView;
        foreach (var view in Views)
        {
            view.Render.IsSelect = view == selected;
            view.ChangeColorState(selected is null ? ColorState.Default : view == selected ? ColorState.Select : ColorState.NotSelect);
            if (IsEditMode) view.StopViewModeAnimation();
            else view.StartViewModeAnimation();
        }
        Sorter.Sort();
        _floatUIView.UpdateDetermineState(_editor.CanDetermine());
        if (IsEditMode) _ground.Show(CellMarks.Of(selected), IHideoutSceneContext.Current.GroupNodes.Keys.Select(Store.FindCellGroup).OfType<CellGroup>());
        else _ground.Hide();
    }

    /// <summary>The one in hand, else who sits on something, else whatever is in front.</summary>
    LayoutElementView? FetchTouchPositionElement(Vector2 at, LayoutElementView? primary)
    {
        LayoutElementView[] hit = [.. Views.Where(view => view.GetSpriteAABB() is var box && at.X >= box.Min.X && at.Y >= box.Min.Y && at.X <= box.Max.X && at.Y <= box.Max.Y)];
        return primary is not null && hit.Contains(primary) ? primary : hit.OrderBy(view => view.OnGroupId == LayoutModel.GroundGroupId).ThenByDescending(view => view.Render.ViewOrder).FirstOrDefault();
    }

    static void Play(string sound) => AudioMixerOperator.Instance.PlayOneShot(SoundCatalogue.Group.Se.Root, SoundCatalogue.Se.Root + sound, false);
}
