using System.Globalization;

namespace Ostra.Merge.InGame;

/// <summary>A round piece: it hangs, falls, rolls, and disappears when it touches another of its size.</summary>
public sealed class MiniMergePieceView : Component
{
    const string ShowAnimationKey = "Show", HideAnimationKey = "Hide";

    /// <summary>How strongly a merged piece pushes away what it overlaps.</summary>
    const float ShoveStrength = 25;

    CircleCollider _pieceCollider = null!;
    RigidBody _pieceRigidbody = null!;
    [States(ShowAnimationKey, HideAnimationKey)]
    ClipPlayer _pieceAnim = null!;
    MiniMergePieceCenterView _miniMergePieceCenterView = null!;
    Picture _pieceSpriteRenderer = null!, _pieceAddSpriteRenderer = null!;
    IMergePiece _piece = null!;

    public float Radius => _pieceCollider.Radius;

    public static string SpriteNameOf(int miniGameId, int size) =>
        string.Format(CultureInfo.InvariantCulture, "marge_piece_{0:D3}_{1:D2}", miniGameId, size);

    public void Setup(IMergePiece piece)
    {
        _piece = piece;
        _pieceSpriteRenderer.Sprite = _pieceAddSpriteRenderer.Sprite = ResourceLoader.LoadMergeGameSprite(SpriteNameOf(piece.MiniGameId,
            piece.Size));
        SetSolid(false);
        var model = MergeGameModel.Instance;
        model.PairMerged.Where(pair => pair.FirstId == piece.Id || pair.SecondId == piece.Id).Take(1)
            .Subscribe(_ => Vanish()).AddTo(this);
        _pieceCollider.Touched.Subscribe(OnTouched).AddTo(this);
        _miniMergePieceCenterView.Setup();
        if (piece is MergePieceSpawnDto) model.PieceDropped.Take(1).Subscribe(_ => SetSolid(true)).AddTo(this);
        else EnterAsMerged();
    }

    /// <summary>Makes the piece fall and collide, or else stay where it is and let others pass through.</summary>
    void SetSolid(bool isSolid)
    {
        _pieceCollider.IsTrigger = !isSolid;
        _pieceRigidbody.Kind = isSolid ? BodyKind.Dynamic : BodyKind.Static;
    }

    void EnterAsMerged()
    {
        _miniMergePieceCenterView.Collider.Entered.Where(other => other is { IsTrigger: false, Body.Kind: BodyKind.Dynamic }).Take(1)
            .Subscribe(Push).AddTo(this);
        SetSolid(true);
        _pieceAnim.Play(ShowAnimationKey);
    }

    void Push(Collider other)
    {
        var away = other.Place.Position - Place.Position;
        var offset = new Vector2(away.X, away.Y);
        if (offset.Length() is > 0 and var distance) other.Body.Push(offset / distance * ShoveStrength * Math.Clamp(1 - distance / Radius, 0, 1));
    }

    void OnTouched(Collider other)
    {
        if (other.Get<MiniMergePieceView>() is not { } piece || piece._piece.Size != _piece.Size) return;
        var middle = (Place.Position + other.Place.Position) / 2;
        EventBus.Instance.Publish(new MergeReportMessage(_piece.Id, _piece.Size + 1, new(middle.X, middle.Y)));
    }

    void Vanish()
    {
        SetSolid(false);
        _pieceSpriteRenderer.Order = _pieceAddSpriteRenderer.Order = _pieceSpriteRenderer.Order + 1;
        _pieceAnim.Play(HideAnimationKey, Node.Destroy);
    }
}
