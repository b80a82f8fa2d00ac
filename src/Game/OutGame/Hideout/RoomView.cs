using Ostra.Stores;

namespace Ostra.OutGame.Hideout;

/// <summary>Builds a room from the store, and handles taps on its elements.</summary>
public abstract class RoomView : Component
{
    protected HideoutCameraOperator _hideoutCameraOperator = null!;
    protected HideoutGestureHandler _gestures = null!;
    protected BackgroundView _backgroundView = null!;
    protected readonly PlacementEditor _editor = new(new HideoutElementViews());

    protected static IHideoutStore Store => HideoutServices.Store;
    protected IEnumerable<LayoutElementView> Views => _editor.Elements.Cast<LayoutElementView>();

    public virtual void Setup()
    {
        _hideoutCameraOperator.ResetCamera();
        _gestures.Selector = FetchTouchPositionElement;
        _gestures.Taps.Subscribe(OnTap).AddTo(this);
        _gestures.LongPresses.Subscribe(element => (element as LayoutElementCharacterView)?.OnLongTapViewMode(_gestures)).AddTo(this);
        Store.LoadedLayout.Skip(1).Subscribe(layout => Apply(layout!)).AddTo(this);
    }

    void Apply(LayoutSet layout)
    {
        try
        {
            Build(layout);
        }
        catch (Exception failure)
        {
            OnBroken(failure);
        }
    }

    protected void Build(LayoutSet layout)
    {
        _editor.ApplyLayout(layout);
        _backgroundView.Show(layout.Background.ResourceId);
        Refresh();
    }

    /// <summary>Called if the room can't be built.</summary>
    protected abstract void OnBroken(Exception failure);

    protected virtual void OnTap(LayoutElementView element)
    {
        if (element is LayoutElementCharacterView courier) courier.OnSelectViewMode();
        else if (element is LayoutElementFurnitureView furniture) furniture.React();
    }

    /// <summary>Updates everything that is visible.</summary>
    protected virtual void Refresh()
    {
        foreach (var view in Views) view.StartViewModeAnimation();
        IHideoutSceneContext.Current.RenderSorter.Sort();
    }

    /// <summary>
    /// Finds the element at a point. Hitting its bounding box is enough, as fingers aren't precise. A courier that offers a present there
    /// comes first, then the selected element. The others are compared by these criteria in turn: its visible shape is hit, it is on a seat,
    /// it isn't flat, it is in front.
    /// </summary>
    LayoutElementView? FetchTouchPositionElement(Vector2 at, LayoutElementView? primary)
    {
        if (Views.OfType<LayoutElementCharacterView>().FirstOrDefault(view => view.OffersPresentAt(at)) is { } giver) return giver;
        LayoutElementView[] hit = [.. Views.Where(view => IsInside(view.GetSpriteAABB()))];
        if (primary is not null && hit.Contains(primary)) return primary;
        return hit
            .OrderByDescending(view => view.IsPaintedAt(at))
            .ThenBy(view => view.OnGroupId == LayoutModel.GroundGroupId)
            .ThenBy(view => view.IsFlat)
            .ThenByDescending(view => view.Render.ViewOrder)
            .FirstOrDefault();

        bool IsInside(Bounds box) => at.X >= box.Min.X && at.Y >= box.Min.Y && at.X <= box.Max.X && at.Y <= box.Max.Y;
    }
}
