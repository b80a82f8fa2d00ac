using Ostra.Stores;

namespace Ostra.OutGame.Hideout;

/// <summary>A player who visits a room, shown as the courier of their profile, with their name. Guests occupy no cells, but stand on free ones.</summary>
[Needs(typeof(SortGroup))]
public sealed class GuestView : Component, ILayoutElement
{
    const float WalkingSpeed = 7.5f, EntranceDistance = 6, HalfViewWidth = 9, MinSpotY = 10;
    const int HeartEmoteId = 4, SpotTries = 60;
    static readonly CellIndex Size = (2, 2);
    static readonly Vector2 Middle = new(2.625f, 3.6f), HalfSize = new(1.6f, 3);
    static readonly Vector3 BalloonOffset = new(2.625f, 7.8f, 0);

    SortGroup _sortingGroup = null!;
    Node _figure = null!;
    WorldText _name = null!;
    Template _balloonTemplate = null!;
    LayoutElementCharacterView? _courier;
    (LayoutRenderSorter Sorter, LayoutElementRender Own)? _render;

    public string LayoutId => "guest";
    public string OnGroupId => LayoutModel.GroundGroupId;
    public CellIndex AnchorIndex { get; private set; }
    public IReadOnlyList<CellIndex> NeedCellIndexes { get; } = [(0, 0), (1, 0), (0, 1), (1, 1)];

    protected override void OnDestroy() => _render?.Sorter.Remove(_render.Value.Own);

    /// <returns>False if there is no template for the courier.</returns>
    public bool Dress(string thumbnail, string nickname)
    {
        _name.Value = nickname;
        _courier = ResourceLoader.LoadHideoutSdTemplate(ThumbnailKey.Parse(thumbnail))?.Create<LayoutElementCharacterView>(_figure);
        if (_courier is null) return false;
        var render = new LayoutElementRender(this, _sortingGroup, Size);
        _render = (IHideoutSceneContext.Current.RenderSorter, render);
        _render.Value.Sorter.Add(render);
        return true;
    }

    public async Task ComeAsync()
    {
        var spot = GridCoordinates.CellCorner(FindSpot());
        Place.LocalPosition = new(GridCoordinates.Left - EntranceDistance, spot.Y, 0);
        await WalkAsync(spot.X);
        _courier?.Play("Smile");
    }

    public Task GoAsync() => WalkAsync(GridCoordinates.Right + EntranceDistance);

    Task WalkAsync(float to)
    {
        _courier?.Play("Walk");
        var from = Place.LocalPosition.X;
        return Tween.Value(from, to, MathF.Abs(to - from) / WalkingSpeed, GoTo).Of(Node).Wait(Node.Life);
    }

    void GoTo(float x)
    {
        Place.LocalPosition = Place.LocalPosition with { X = x };
        var cell = GridCoordinates.WorldToCellUnclamped(new Vector2(x, Place.LocalPosition.Y) + GridCoordinates.HalfCell);
        if (cell == AnchorIndex) return;
        AnchorIndex = cell;
        _render?.Sorter.Sort();
    }

    /// <summary>
    /// Finds free cells in view where the guest overlaps with as few couriers as possible,
    /// and is hidden least by what is in front. In a full room, this is a place at the wall.
    /// </summary>
    CellIndex FindSpot()
    {
        var ground = HideoutServices.Store.FindCellGroup(OnGroupId);
        var cameraX = IHideoutSceneContext.Current.WorldCamera.Place.Position.X;
        var dice = Dice.Shared;
        var placed = HideoutServices.Store.PlacedElements.Values.SelectMany(list => list);
        var views = placed.Select(element => (LayoutElementView)element.View).Where(view => !view.IsFlat).ToArray();
        var obstacles = views.Where(view => view.OnGroupId == OnGroupId)
            .Select(view => (view.AnchorIndex.Y, Box: view.GetSpriteAABB())).ToArray();
        var couriers = views.OfType<LayoutElementCharacterView>().Select(view => view.GetSpriteAABB().Center).ToArray();
        var spots = new List<CellIndex>();
        for (var i = 0; i < SpotTries; i++)
        {
            var x = cameraX + dice.Range(-HalfViewWidth, HalfViewWidth) - Middle.X;
            var y = dice.Range(MinSpotY, GridCoordinates.YSize * GridCoordinates.Height);
            spots.Add(GridCoordinates.KeepInView(GridCoordinates.WorldToCell(new(x, y)), Size));
        }
        var atTheWall = GridCoordinates.KeepInView(GridCoordinates.WorldToCell(new(cameraX, float.MaxValue)), Size);
        return spots.Where(IsFree).OrderBy(CouriersThere).ThenBy(HiddenPart).FirstOrDefault(atTheWall);

        bool IsFree(CellIndex spot) => NeedCellIndexes.All(cell => ground?.GetCell(spot + cell)?.Occupant is null);

        int CouriersThere(CellIndex spot)
        {
            var middle = GridCoordinates.CellCorner(spot) + Middle;
            return couriers.Count(courier => MathF.Abs(courier.X - middle.X) < HalfSize.X * 2
                && MathF.Abs(courier.Y - middle.Y) < HalfSize.Y * 2);
        }

        float HiddenPart(CellIndex spot)
        {
            var foot = GridCoordinates.CellCorner(spot) + new Vector2(Middle.X, 0);
            var left = foot.X - HalfSize.X;
            var right = foot.X + HalfSize.X;
            var inFront = obstacles.Where(obstacle => obstacle.Y <= spot.Y && obstacle.Box.Min.X < right && obstacle.Box.Max.X > left);
            return inFront.Select(obstacle => MathF.Max(0, obstacle.Box.Max.Y - foot.Y)).DefaultIfEmpty().Max();
        }
    }

    public void ShowHeart()
    {
        var balloon = _balloonTemplate.Create<HideoutBalloonView>(Node);
        balloon.Place.LocalPosition = BalloonOffset;
        balloon.ShowEmote(HeartEmoteId, null);
    }

    public bool Covers(Vector2 at)
    {
        var away = Vector2.Abs(at - new Vector2(Place.Position.X, Place.Position.Y) - Middle);
        return away.X <= HalfSize.X && away.Y <= HalfSize.Y;
    }
}
