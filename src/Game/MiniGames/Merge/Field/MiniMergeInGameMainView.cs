using Shared.Audio;

namespace Ostra.Merge.InGame;

/// <summary>The crate, and above it the gull, which holds the next piece and follows the pointer while it is pressed.</summary>
public sealed class MiniMergeInGameMainView : SimpleViewBase
{
    const string OpenAnimationKey = "Open", CloseAnimationKey = "Close";

    LightningTouch _touch = null!;
    Node _armTrs = null!, _pieceInstanceTrs = null!, _parent = null!, _forecastLine = null!;
    [States(OpenAnimationKey, CloseAnimationKey)]
    ClipPlayer _armAnim = null!;
    /// <summary>The distance from the middle to each wall.</summary>
    float _halfWidth = 2.68f;
    MiniMergePieceView? _held;
    bool _isFollowing;

    static MergeGameModel Model => MergeGameModel.Instance;

    public override void Setup()
    {
        Model.State.Subscribe(state => _armAnim.Speed = state is MergeGameState.Pause or MergeGameState.Result ? 0 : 1).AddTo(this);
        Model.PieceToHold.Subscribe(Hold).AddTo(this);
        Model.PieceMerged.Subscribe(OnMerged).AddTo(this);
        _touch.EnableOnDown();
        _touch.EnableTouchUp();
        _touch.OnDown.Subscribe(_ => _isFollowing = true).AddTo(this);
        _touch.OnUp.Subscribe(_ => Drop()).AddTo(this);
        EventBus.Instance.Publish(new MergeGameStateMessage(MergeGameState.Play));
        EventBus.Instance.Publish(new MergeNextPieceRequest());
    }

    protected override void OnUpdate()
    {
        if (!_isFollowing || !Model.IsPlaying) return;
        Follow();
        _isFollowing = Input.IsDown;
    }

    /// <summary>Moves the gull and its piece to the pointer, but no further than the piece fits between the walls.</summary>
    void Follow()
    {
        var maxX = _halfWidth - (_held?.Radius ?? 0);
        var x = Math.Clamp(Camera.Main!.ToWorld(Input.Position).X, -maxX, maxX);
        _armTrs.Place.Position = _armTrs.Place.Position with { X = x };
        if (_held is not null) _held.Place.Position = _held.Place.Position with { X = x };
    }

    void Drop()
    {
        if (_held is null || !Model.IsPlaying) return;
        Follow();
        _held = null;
        _forecastLine.Active = false;
        EventBus.Instance.Publish(new MergePieceDropMessage());
        _armAnim.Play(OpenAnimationKey, () =>
        {
            AudioMixerOperator.PlaySe(SoundCatalogue.Se.MiniGame.CombineFall);
            _armAnim.Play(CloseAnimationKey, () =>
            {
                _forecastLine.Active = true;
                EventBus.Instance.Publish(new MergeNextPieceRequest());
            });
        });
    }

    /// <summary>Hangs a new piece with its upper edge at the gull's feet, whatever its size.</summary>
    void Hold(MergePieceSpawnDto piece)
    {
        if (Create(piece, _pieceInstanceTrs.Place.Position) is not { } view) return;
        _held = view;
        view.Place.Position -= new Vector3(0, view.Radius, 0);
    }

    void OnMerged(MergePieceDto piece)
    {
        AudioMixerOperator.PlaySe(SoundCatalogue.Se.MiniGame.Combine);
        if (!piece.IsOverMax) Create(piece, new(piece.Position, _parent.Place.Position.Z));
    }

    MiniMergePieceView? Create(IMergePiece piece, Vector3 position)
    {
        if (ResourceLoader.LoadMergePieceView(piece.Size)?.Create<MiniMergePieceView>(_parent) is not { } view) return null;
        // Near a wall, the piece is moved to where it fits.
        var maxX = _halfWidth - view.Radius;
        view.Place.Position = position with { X = Math.Clamp(position.X, -maxX, maxX) };
        view.Setup(piece);
        return view;
    }
}
