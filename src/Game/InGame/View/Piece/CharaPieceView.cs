using Shared.Audio;

namespace Ostra.InGame.View.Piece;

/// <summary>
/// A piece with a courier's skill. It flies in from the courier's gauge. A tap
/// shows what the skill reaches; a double tap fires it, which costs a move.
/// </summary>
public sealed partial class CharaPieceView : SkillPieceView
{
    const float RangeMarkerSeconds = 2, DoubleTapSeconds = .3f, ShotDelay = .2f;
    const string Folder = "Prefab/InGame/Piece/CharaSkill/";

    Node _sdCharaRootTransform = null!;
    SortGroup _sortingGroup = null!;
    /// <summary>The medal, in the courier's colour.</summary>
    List<ColorLayer> _medal = [];
    Node? _sdCharaDummyObject;
    SDCharacterView? _sdCharacter;
    Vector3 _gaugePosition;
    Node? _cutInParent;
    int _characterId;
    bool _hasArrivalShot;
    readonly OneShotTimer _tapTimer = new();

    /// <param name="gaugePosition">The position of the courier's gauge, projected onto the board. Zero if there is none.</param>
    public void Setup(SkillPieceModel piece, Vector2 gaugePosition, Node? cutInParent, IReadOnlyList<PieceView> allViews)
    {
        _sdCharaDummyObject?.Destroy();
        _cutInParent = cutInParent;
        _gaugePosition = new(gaugePosition, 0);
        _characterId = piece.CharacterUniqId;
        _hasArrivalShot = piece.PlaysEntryShot;
        SwitchShowView(false);
        base.Setup(piece, allViews);
        piece.Position.Subscribe(cell => _sortingGroup.Order = cell.Y).AddTo(this);
    }

    protected override void OnDestroy() => _tapTimer.Stop();

    public void SwitchShowView(bool show) => Node.Children[0].Active = show;

    // The courier on the piece

    void CreateSDCharacter(int characterId)
    {
        if (CharacterMasterAPI.GetCharacterBattleEntity(characterId) is { } courier)
            foreach (var layer in _medal) layer.Show((PieceColor)courier.PieceColor);
        if (ResourceLoader.LoadSdCostumeTemplate(characterId)?.Create<SDCharacterView>(_sdCharaRootTransform) is not { } figure) return;
        _sdCharacter = figure;
        figure.SetMaskType(MaskMode.Inside);
        figure.PlayAttackAsObservable();
        if (figure.Get<InGameCharaSkillPieceParameter>() is not { } pose) return;
        figure.Place.LocalPosition = pose.CharaSkillPiecePosition;
        figure.Place.Rotation = pose.CharaSkillPieceRotation;
        figure.Place.LocalScale = pose.CharaSkillPieceScale;
    }

    public void SetSDCharacterAttack()
    {
        _sdCharacter ??= Node.Below<SDCharacterView>(inactive: true);
        _sdCharacter?.PlayAttackAsObservable();
    }

    /// <summary>Makes a bare picture of the piece, without a model.</summary>
    void SetupAsCopy(int characterId)
    {
        _sdCharaDummyObject?.Destroy();
        _characterId = characterId;
        CreateSDCharacter(characterId);
        SwitchShowView(true);
    }

    internal static string PathOf(int characterId) =>
        Folder + "Piece_CharaSkill" + (CharacterMasterAPI.GetCharacterEntity(characterId) is { CharacterId1: > 0 } ? "_Pair" : "");

    static Node? CreateCopy(int characterId)
    {
        if (ResourceLoader.LoadTemplate(PathOf(characterId))?.Create<CharaPieceView>() is not { } copy) return null;
        copy.SetupAsCopy(characterId);
        copy.Node.SetLayer(FocusLayer);
        return copy.Node;
    }

    // Arrival on the board

    /// <summary>Whether the piece has flown in and can be seen.</summary>
    public bool HasArrived { get; private set; }

    protected override void PlaySpawnTrailEffects(PieceModel piece)
    {
        // The player can go on while the piece flies in. If it is moved meanwhile, it appears at once.
        EventBus.Instance.Publish(new BoardPieceStateMessage(PieceState.Stay));
        piece.Position.Skip(1).Subscribe(_ => Arrive()).AddTo(this);
        if (_gaugePosition == Vector3.Zero || !_hasArrivalShot) Arrive();
        else Later.Call(ShotDelay, Shoot, Node);
    }

    void Shoot()
    {
        if (CreateEffect<MoveEffectView>(InGameResourcePaths.CharaSkillShot) is not { } shot)
        {
            Arrive();
            return;
        }
        shot.Setup(_gaugePosition, PieceColor.None);
        // Draw the shot above the interface, which would hide its start.
        shot.Node.SetLayer(FocusLayer);
        shot.PlayCurves(_gaugePosition, Place.Position with { Z = 0 }, Arrive);
    }

    void Arrive()
    {
        if (HasArrived || Piece.IsDeleted || !this.IsAlive()) return;
        HasArrived = true;
        SwitchShowView(true);
        CreateSDCharacter(_characterId);
        Focus(Piece.IsFocused.CurrentValue);
        PlayState("Spawn");
        PlayPieceEffect(Piece.Type, SpawnEffect, "Spawn", attachToPiece: true);
        AudioMixerOperator.Instance.Play(SoundCatalogue.Group.Bgm.Bgs2, SoundCatalogue.Bgs.Skills, isLoop: true, bindOnScene: false);
        BattleSound.Play("SE", SoundCatalogue.Se.PuzzleSkillpeaceAppear);
        // This waits for the next frame, as the current one is busy enough.
        Node.Run(PrerenderAsync);
    }

    protected override void MoveToCell(BoardCell cell)
    {
        // A piece that fires stays where it is, unless it moves to its partner.
        if (Piece.IsTriggered && Skill.Partner is null) CompleteMove();
        else base.MoveToCell(cell);
    }

    // Taps

    protected override void OnTapped()
    {
        if (_tapTimer.IsRunning)
        {
            _tapTimer.Stop();
            EventBus.Instance.Publish(new PlayerMovedMessage());
            EventBus.Instance.Publish(new AddMovesMessage(-1));
            EventBus.Instance.Publish(new ClearHighlightsMessage());
            EventBus.Instance.Publish(new HideSkillRangeMessage());
            EventBus.Instance.Publish(new RemovePiecesMessage([PieceId]));
            return;
        }
        EventBus.Instance.Publish(new HideSkillRangeMessage());
        EventBus.Instance.Publish(new ClearHighlightsMessage());
        _tapTimer.Start(DoubleTapSeconds, null);
        var grid = Board.Snapshot();
        var reached = Skill.GetEffectCells().Distinct().Where(BoardConstants.IsInside).Select(cell => grid[cell]).OfType<PieceModel>();
        var targets = reached.Where(piece => piece.CanBeTargeted && piece != Piece).ToList();
        foreach (var target in targets) EventBus.Instance.Publish(new ShowSkillRangeCellMessage(target.Cell, RangeMarkerSeconds));
        EventBus.Instance.Publish(new HighlightPiecesMessage(true, [.. targets.Select(target => target.Id), PieceId]));
    }
}
