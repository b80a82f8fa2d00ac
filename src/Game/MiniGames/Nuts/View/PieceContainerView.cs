using Shared.Audio;

namespace Ostra.Nuts.InGame.SortPuzzle.View;

/// <summary>A bolt. When it is complete, a cap is screwed on, and effects are shown.</summary>
public sealed class PieceContainerView : Component, ITouchable
{
    const string ShowAnimationKey = "Show";

    /// <summary>
    /// Measures of the bolt's images, in units of 100 pixels: from the lower edge to where the bolt stands, from
    /// there to the middle of the lowest nut, from nut to nut, and the room for a lifted nut above the top one.
    /// </summary>
    const float FootHeight = .488f, FirstSlotHeight = .122f, SlotDistance = .4f, LiftedNutHeight = 1.2f;

    /// <summary>The images of bolts for one nut, two nuts, and so on.</summary>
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

    /// <summary>Whether the cap is being screwed on, or is on already. Taking back a move or starting over can remove it again.</summary>
    public bool IsActiveClearEffects { get; private set; }
    public bool IsCompleteClearEffects { get; private set; }
    public Observable<Unit> OnCelebrated => _celebrated;

    /// <summary>Where nuts appear at the beginning of a stage.</summary>
    public Vector3 PieceMoveWaypoint => ContainerGeometry.Waypoint(Place.Position, Place.Rotation, ContainerLength);

    /// <summary>Where a lifted nut hovers.</summary>
    public Vector3 PieceSelectedPoint => ContainerGeometry.SelectedPoint(Place.Position, Place.Rotation, ContainerLength);
    public Vector3 GetPiecePutPosition(int slot) => ContainerGeometry.PiecePosition(Place.Position, Place.Rotation, slot);

    /// <summary>Nuts whose middle is below this height have the bolt's thread above them.</summary>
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
        _bolt.Place.LocalPosition = new(0, _bolt.Sprite.Size.Y / 200 - FootHeight, 0);
        // As high as the bolt can get, with a lifted nut above it, so that it is easy to hit.
        var height = FootHeight + SlotPlace(Model.ClearLength - 1).Y + LiftedNutHeight;
        _containerCollider.Center = new(0, height / 2 - FootHeight, 0);
        _containerCollider.Size = _containerCollider.Size with { Y = height };
    }

    /// <summary>Shows only an outline, for a bolt that can still be added.</summary>
    public void EnableTransparentContainer() => ShowSolid(false);

    public void DisableTransparentContainer() => ShowSolid(true);

    void ShowSolid(bool isSolid)
    {
        _bolt.Node.Active = isSolid;
        _transparentBolt.Active = !isSolid;
        _containerCollider.Enabled = isSolid;
    }

    /// <summary>Plays the effect for an added place.</summary>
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

    /// <summary>Starts the cap's animation when all nuts have arrived, and removes the cap when one leaves.</summary>
    internal void CheckClearEffect()
    {
        var isDone = IsSortedComplete;
        if (isDone == IsActiveClearEffects) return;
        IsActiveClearEffects = isDone;
        IsCompleteClearEffects = false;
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

    static Vector3 SlotPlace(int slot) => new(0, FirstSlotHeight + slot * SlotDistance, 0);
}
