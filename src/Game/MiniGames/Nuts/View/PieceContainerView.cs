using Shared.Audio;

namespace Ostra.Nuts.InGame.SortPuzzle.View;

/// <summary>A bolt. When it is done, a cap is screwed on and it celebrates.</summary>
public sealed class PieceContainerView : Component, ITouchable
{
    const string ShowAnimationKey = "Show";

    /// <summary>
    /// In the bolt's pictures, in hundreds of pixels: from the lower edge to where it stands, to the lowest nut's middle, and from nut to
    /// nut.
    /// </summary>
    const float Foot = .488f, FirstSlot = .122f, SlotHeight = .4f, RoomAbove = 1.2f;

    /// <summary>For one nut, for two, and so on.</summary>
    Sprite[] _bolts = [];
    Picture _bolt = null!;
    Node _transparentBolt = null!, _clearEffects = null!;
    HitBox _containerCollider = null!;
    [States(ShowAnimationKey)]
    ClipPlayer _cap = null!;
    Particles _clearStar = null!, _clearConfetti = null!, _showEffect = null!;
    readonly HashSet<PieceView> _pieces = [];
    readonly Subject<Unit> _celebrated = new();

    public PieceContainerModel Model { get; private set; } = null!;
    public int ContainerLength { get; private set; }

    /// <summary>From the cap on; the bolt is done for good when it has celebrated.</summary>
    public bool IsActiveClearEffects { get; private set; }
    public bool IsCompleteClearEffects { get; private set; }
    public Observable<Unit> OnCelebrated => _celebrated;

    /// <summary>Where nuts enter and leave.</summary>
    public Vector3 PieceMoveWaypoint => ContainerGeometry.Waypoint(Place.Position, Place.Rotation, ContainerLength);

    /// <summary>Where a lifted nut hovers.</summary>
    public Vector3 PieceSelectedPoint => ContainerGeometry.SelectedPoint(Place.Position, Place.Rotation, ContainerLength);
    public Vector3 GetPiecePutPosition(int slot) => ContainerGeometry.PiecePosition(Place.Position, Place.Rotation, slot);

    /// <summary>A nut whose middle is below still has the thread above it.</summary>
    public float ThreadTop => GetPiecePutPosition(ContainerLength - 1).Y + .2f;

    bool IsSortedComplete =>
        Model.IsComplete && _pieces.Count == Model.Pieces.Count && _pieces.All(piece => Model.Pieces.Contains(piece.Model));

    public void Setup(PieceContainerModel model)
    {
        Model = model;
        _cap.Node.Active = false;
        _clearEffects.Active = false;
        _transparentBolt.Active = false;
        SetupContainerLength(model.ClearLength);
    }

    public void SetupContainerLength(int length)
    {
        ContainerLength = length;
        _bolt.Sprite = _bolts[length - 1];
        _bolt.Place.LocalPosition = new(0, _bolt.Sprite.Size.Y / 200 - Foot, 0);
        // The whole height that it can get, with a lifted nut: easy to hit.
        var height = Foot + SlotPlace(Model.ClearLength - 1).Y + RoomAbove;
        (_containerCollider.Center, _containerCollider.Size) = (new(0, height / 2 - Foot, 0), _containerCollider.Size with { Y = height });
    }

    /// <summary>Only an outline of what can be added.</summary>
    public void EnableTransparentContainer() => ShowSolid(false);

    public void DisableTransparentContainer() => ShowSolid(true);

    void ShowSolid(bool isSolid)
    {
        (_bolt.Node.Active, _transparentBolt.Active) = (isSolid, !isSolid);
        _containerCollider.Enabled = isSolid;
    }

    /// <summary>One more nut has room.</summary>
    public void PlayShowEffect(int slot)
    {
        _showEffect.Place.LocalPosition = SlotPlace(slot);
        _showEffect.PlayNow();
    }

    public void OnTouch() => InGameInputManager.I?.TouchPieceContainer(this);

    internal void AddPiece(PieceView piece) => _pieces.Add(piece);

    internal void RemovePiece(PieceView piece)
    {
        _pieces.Remove(piece);
        if (IsActiveClearEffects) CheckClearEffect();
    }

    /// <summary>Begins to celebrate when all nuts are there, and ends when one is gone.</summary>
    internal void CheckClearEffect()
    {
        var isDone = IsSortedComplete;
        if (isDone == IsActiveClearEffects) return;
        (IsActiveClearEffects, IsCompleteClearEffects) = (isDone, false);
        _cap.Node.Active = isDone;
        _clearEffects.Active = false;
        if (!isDone) return;
        _cap.Place.LocalPosition = SlotPlace(ContainerLength - 1);
        _cap.Play(ShowAnimationKey, Celebrate);
    }

    void Celebrate()
    {
        if (!IsActiveClearEffects) return;
        _clearEffects.Active = true;
        _clearEffects.Place.LocalPosition = SlotPlace((ContainerLength - 1) / 2);
        _clearStar.PlayNow();
        _clearConfetti.StartColor = _pieces.First().Color;
        _clearConfetti.PlayNow();
        AudioMixerOperator.PlaySe(SoundCatalogue.Se.MiniGame.NutsContainerClear);
        VibrationService.Play(VibrateType.Medium);
        IsCompleteClearEffects = true;
        _celebrated.OnNext(Unit.Default);
    }

    static Vector3 SlotPlace(int slot) => new(0, FirstSlot + slot * SlotHeight, 0);
}
