namespace Ostra.InGame.View.Piece;

/// <summary>
/// The view of one piece on the board. It follows its model, shows what covers the piece, and
/// reports swipes to the board. This part connects it to the model; the others move and remove it.
/// </summary>
public partial class PieceView : Component
{
    public const int NormalLayer = 6, FocusLayer = 7;

    protected const string SpawnEffect = InGameResourcePaths.SpawnSpecial;
    const string Glass = "Prefab/InGame/Piece/Gimmick/Piece_Gimmick_Glass";

    protected List<Picture> _spriteRenderers = [];
    [States("Spawn", "Idle", "Kill", "Press", "Wait", "Suggest", "SuggestLeft", "SuggestRight", "SuggestUp", "SuggestDown", "In", "Out")]
    protected ClipPlayer _anim = null!;
    /// <summary>Null if the piece can't be touched.</summary>
    protected Pointer? _observableEventTrigger;
    protected Node? _imageTransform;

    readonly Subject<PieceView> _onDelete = new(), _onDeleteWarpIn = new();
    protected readonly List<PieceEffectView> _effects = [];
    int[] _baseSortingOrders = [];
    bool _canRaiseSorting = true;
    PieceGimmickView? _glassView;
    Node? _hint;
    IDisposable? _suggestTween, _appearance;
    bool _isVanishing;

    /// <summary>The live views of the board, in the order in which they came.</summary>
    public static IReadOnlyList<PieceView> AllPieceViews { get; private set; } = [];

    protected static BoardModel Board => BoardModel.Instance;

    public int PieceId { get; private set; }
    public PieceModel Piece { get; private set; } = null!;
    protected PieceColor _color;

    public bool IsMoving { get; private set; }
    /// <summary>Whether the piece is about to be removed, but hasn't begun its kill animation. Falling pieces have to wait for it.</summary>
    public bool IsDeleting { get; protected set; }
    public bool IsDeleted { get; protected set; }
    /// <summary>Whether the view stays on the board when a deletion has been shown.</summary>
    public virtual bool StaysAfterDeletion => false;
    public bool IsFocus => Node.Layer == FocusLayer;

    /// <summary>Emits when a deletion has been shown.</summary>
    public Observable<PieceView> OnDelete => _onDelete;
    /// <summary>Emits when the view is going to be destroyed because its piece has left through a warp or a rail.</summary>
    public Observable<PieceView> OnDeleteWarpIn => _onDeleteWarpIn;

    public virtual void Setup(PieceModel piece, IReadOnlyList<PieceView> allViews)
    {
        Place.LocalPosition = BoardSpace.At(piece.Cell);
        Piece = piece;
        PieceId = piece.Id;
        _color = piece.Color;
        AllPieceViews = allViews;
        _baseSortingOrders = [.. _spriteRenderers.Select(sprite => sprite.Order)];
        if (piece.IsEmpty)
        {
            Node.Active = false;
            return;
        }
        BindMoves();
        Board.BoardState.Subscribe(OnBoardStateChanged).AddTo(this);
        UpdateSprite(piece.Type, piece.Color);
        if (!Board.IsMoveBonusSkipped)
        {
            BindInput();
            PlaySpawnTrailEffects(piece);
        }
        piece.Changed.Subscribe(changed => UpdateSprite(changed.Type, changed.Color)).AddTo(this);
        piece.CoverCountView.Subscribe(OnGlassLevelChanged).AddTo(this);
        piece.IsFocused.Subscribe(Focus).AddTo(this);
        // Skip the initial value, as the piece is still on its way in.
        piece.IsSuggested.Skip(1).Subscribe(OnSuggestChanged).AddTo(this);
        piece.SnapRequested.Subscribe(cell => Place.LocalPosition = BoardSpace.At(cell)).AddTo(this);
        foreach (var status in piece.Statuses) AddStatus(status);
        piece.Statuses.Added.Subscribe(AddStatus).AddTo(this);
        if (piece.AppearDelay > 0) AppearLater(piece.AppearDelay);
        piece.Vanished.Take(1).Subscribe(_ => DeleteByWarpIn()).AddTo(this);
    }

    void BindMoves()
    {
        Piece.Position.Skip(1).Subscribe(OnCellChanged).AddTo(this);
        Piece.FallPathChanged.Subscribe(PlayFall).AddTo(this);
        Piece.InvalidSwapCell.Skip(1).Subscribe(PlaySwapBounce).AddTo(this);
        // The waffle iron stays and bakes at every hit. All other pieces go at the first.
        var deleted = Piece.Type == PieceType.TrapTaiyakiMaker ? Piece.Deleted : Piece.Deleted.Take(1);
        // After the move bonus was skipped, deletions aren't animated: PuzzleView.CompleteDeletions removes the views.
        deleted.Where(_ => !Board.IsMoveBonusSkipped).Subscribe(_ => Node.Run(PlayDeleteAsync)).AddTo(this);
        Piece.Replaced.Subscribe(_ => Node.Run(PlayChangeAsync)).AddTo(this);
    }

    // Overridden by the kinds of pieces.

    protected virtual Task PlayChangeAsync() => Task.CompletedTask;

    /// <summary>Shows how a new piece appears. Streaks lead to it from the pieces that were merged into it.</summary>
    protected virtual void PlaySpawnTrailEffects(PieceModel piece)
    {
        foreach (var merged in piece.MergedPieces)
            if (CreateEffect<PieceTrailEffectView>(InGameResourcePaths.SpawnSpecialTrail) is { } trail)
            {
                trail.Setup(BoardSpace.At(merged.Cell), _color);
                trail.Play(Place.LocalPosition);
            }
    }

    protected virtual void UpdateSprite(PieceType type, PieceColor color) =>
        ShowSprite(InGameAssetPaths.Sprites.Pieces.Common, GetSpriteName(type, color), _spriteRenderers);

    protected virtual string GetSpriteName(PieceType type, PieceColor color) => "";

    protected virtual string GetIdleStateName() => !Piece.IsSuggested.CurrentValue ? "Idle" : Piece.SuggestedStep switch
    {
        { X: < 0 } => "SuggestLeft",
        { X: > 0 } => "SuggestRight",
        { Y: < 0 } => "SuggestUp",
        { Y: > 0 } => "SuggestDown",
        _ => "Suggest",
    };

    /// <summary>Creates a mere picture of a piece, above the dimmed screen. It follows no model.</summary>
    protected static Node? CreatePicture(PieceModel piece)
    {
        if (ResourceLoader.LoadTemplate(PuzzleView.GetPieceResourcePath(piece))?.Create<PieceView>() is not { } picture) return null;
        picture.UpdateSprite(piece.Type, piece.Color);
        picture.Node.SetLayer(FocusLayer);
        return picture.Node;
    }

    /// <summary>If the sheet has no sprite with this name, the pictures stay as they are.</summary>
    protected static void ShowSprite(string sheet, string name, List<Picture> pictures)
    {
        if (name.Length == 0 || ResourceLoader.LoadAtlasSprite(sheet, name) is not { } sprite) return;
        foreach (var picture in pictures) picture.Sprite = sprite;
    }

    // States

    /// <summary>Whether the piece is being removed. The next "Kill" is then its last animation.</summary>
    protected bool _isKillLocked;
    bool _isKillPlayed;

    protected void PlayState(string name)
    {
        if (MayPlay(name)) _anim.Play(name);
    }

    protected Task PlayStateAsync(string name) => MayPlay(name) ? _anim.PlayAsTask(name, Node.Life) : Task.CompletedTask;

    bool MayPlay(string name)
    {
        if (_isKillPlayed) return false;
        _isKillPlayed = _isKillLocked && name == "Kill";
        return true;
    }

    public void SetWaitState() => PlayState("Wait");

    // Appearance

    public void Focus(bool focus) => Node.SetLayer(focus ? FocusLayer : NormalLayer);

    /// <summary>
    /// While a piece falls for the first time, draws it above those at rest. Pieces that enter further down are drawn above the others.
    /// </summary>
    void SetSortingRaised(bool raise)
    {
        if (!_canRaiseSorting) return;
        var above = raise ? Piece.GeneratePosition.Y * 1000 + 10000 : 0;
        for (var i = 0; i < _baseSortingOrders.Length; i++) _spriteRenderers[i].Order = _baseSortingOrders[i] + above;
        _canRaiseSorting = raise;
    }

    void OnGlassLevelChanged(int level)
    {
        _isTouchable = level < 1 && Board.BoardState.CurrentValue == PieceState.Stay;
        if (_glassView is not null) _glassView.UpdateState(level, playEffect: true);
        else if (level != 0 && ResourceLoader.LoadTemplate(Glass)?.Create<PieceGimmickView>(Node) is { } glass)
        {
            _glassView = glass;
            glass.UpdateState(level, playEffect: false);
            glass.SetLayer(Node.Layer);
        }
    }

    void AddStatus(IPieceStatusModel status)
    {
        if (status is not ChainStatusModel) return;
        if (ResourceLoader.LoadTemplate(status.ResourcePath)?.Create<ChainStatusView>(Node) is not { } view) return;
        view.Setup(status, Piece);
        view.SetLayer(Node.Layer);
        view.Spawn();
    }

    void AppearLater(float delay)
    {
        if (_imageTransform is { } image) image.Active = false;
        _appearance = Later.Call(delay, AppearNow, Node);
    }

    /// <summary>
    /// Shows a piece that appears with a delay. Called when the skill that created the piece has been shown, at the latest when the delay is over.
    /// </summary>
    public void AppearNow()
    {
        if (_appearance is null) return;
        Appear();
        OnAppeared();
    }

    /// <summary>Called when a piece that appears with a delay can be seen.</summary>
    protected virtual void OnAppeared() { }

    void Appear()
    {
        _appearance?.Dispose();
        _appearance = null;
        if (_imageTransform is { } image) image.Active = true;
        PlayPieceEffect(PieceType.Normal, InGameResourcePaths.SpawnNormal, "Spawn", attachToPiece: false);
        PlayState("Spawn");
    }

    /// <summary>Hides the piece for a shuffle. <see cref="Show"/> brings it back on its new cell.</summary>
    public void Hide(float delay)
    {
        _isVanishing = true;
        Later.Call(delay, () => Node.Run(async () =>
        {
            if (!_isVanishing) return;
            PlayPieceEffect(PieceType.Normal, InGameResourcePaths.KillShuffle, "Show", attachToPiece: false);
            await PlayStateAsync("In");
            // Pieces vanish and reappear in waves from the upper left corner. A piece that moves
            // there from far away reappears before this animation has ended, and must stay visible.
            if (_isVanishing && _imageTransform is { } image) image.Active = false;
        }), Node);
    }

    public void Show(float delay, bool playEffect)
    {
        if (delay > 0) Later.Call(delay, Show, Node);
        else Show();

        void Show()
        {
            _isVanishing = false;
            Place.LocalPosition = BoardSpace.At(Piece.Cell);
            if (playEffect) Appear();
            else if (_imageTransform is { } image) image.Active = true;
        }
    }

    // Hint

    void OnSuggestChanged(bool suggested)
    {
        _suggestTween?.Dispose();
        _suggestTween = null;
        if (!suggested)
        {
            _hint?.Destroy();
            _hint = null;
            PlayState(GetIdleStateName());
            return;
        }
        if (HintDelay.Of(Node.Scene.Name) is { } delay)
            _suggestTween = Later.Call(delay, () =>
            {
                if (!Piece.IsSuggested.CurrentValue) return;
                PlayState(GetIdleStateName());
                _hint = CreateEffect<ClipPlayer>(InGameResourcePaths.Hint, Node)?.Node;
                _hint?.Get<ClipPlayer>()?.Play("Show");
            }, Node);
    }

    // Effects

    protected T? CreateEffect<T>(string path, Node? parent = null) where T : Component =>
        ResourceLoader.LoadTemplate(path)?.Create<T>(parent ?? BoardSpace.EffectsOf(Node));

    protected void PlayEffectHere(string path, int layer)
    {
        if (CreateEffect<EffectView>(path) is not { } effect) return;
        effect.SetLayer(layer);
        effect.Place.LocalPosition = Place.LocalPosition;
        effect.Play();
    }

    protected virtual void PlayPieceEffect(PieceType type, string path, string state, bool attachToPiece)
    {
        if (CreateEffect<PieceEffectView>(path, attachToPiece ? Node : null) is not { } effect) return;
        effect.Setup(attachToPiece ? Vector3.Zero : Place.LocalPosition, type, _color);
        if (_imageTransform is { } image) effect.Place.LocalAngles = image.Place.LocalAngles;
        effect.Play(state);
    }

    /// <summary>Creates an effect that is removed together with the piece.</summary>
    PieceEffectView? CreatePieceEffect(string path, Vector3 position)
    {
        if (CreateEffect<PieceEffectView>(path) is not { } effect) return null;
        effect.Setup(position, Node.Layer);
        _effects.Add(effect);
        return effect;
    }

    protected bool HasAnimationEvents(string state) => _anim[state] is { Events.Count: > 0 };
}
