using Shared.Extension;
using static Ostra.NumberText;

namespace Ostra.InGame;

/// <summary>
/// The piece that a courier puts on the board when its gauge is full. It fires the courier's skill, and one after the other
/// those of every skill piece that it was merged with. When it has gone, its sub skill takes effect.
/// </summary>
public partial class SkillPieceModel : PieceModel
{
    static readonly SubSkillApplier SubSkillApplier = new();

    readonly List<SkillShape> _shapes = [];
    readonly List<MainSkill> _mainSkills = [];
    readonly List<SubSkill?> _subSkills = [];
    readonly List<PieceModel> _affectedPieces = [];
    readonly List<(PieceModel Old, PieceModel Changed)> _changeMap = [];

    readonly int _seed = Dice.Shared.Range(0, int.MaxValue);
    bool _isSubSkillApplied;

    /// <param name="sourceCharacterIds">Indexes in the party; the piece flies in from the first of these characters.</param>
    public SkillPieceModel(
        int characterUniqId, IReadOnlyList<int> sourceCharacterIds, PieceColor color, BoardCell cell,
        BoardCell generatePosition = default, bool playsEntryShot = true)
        : base(color, PieceType.CharaSkill, cell, generatePosition: generatePosition)
    {
        CharacterUniqId = characterUniqId;
        SourceCharacterIds = sourceCharacterIds;
        PlaysEntryShot = playsEntryShot;
        LoadSkills();
    }

    public int CharacterUniqId { get; }
    public IReadOnlyList<int> SourceCharacterIds { get; }
    public bool PlaysEntryShot { get; }

    /// <summary>The special piece that it was combined with, or null.</summary>
    public PieceModel? Partner { get; private set; }
    public bool IsPartnerInSameColumn { get; private set; }
    /// <summary>The pieces that it has removed besides its targets.</summary>
    public IReadOnlyList<PieceModel> AffectedPieces => _affectedPieces;

    /// <summary>Only the first fires; the others follow with the piece that takes over.</summary>
    public IReadOnlyList<SkillShape> Shapes => _shapes;
    public IReadOnlyList<MainSkill> MainSkills => _mainSkills;
    public IReadOnlyList<SubSkill?> SubSkills => _subSkills;
    public SkillShape FirstShape => _shapes.Count > 0 ? _shapes[0] : SkillShape.None;
    public MainSkill? FirstMainSkill => _mainSkills.Count > 0 ? _mainSkills[0] : null;
    public SubSkill? FirstSubSkill => _subSkills.Count > 0 ? _subSkills[0] : null;
    public bool HasSubSkill => FirstSubSkill is { Kind: not SubSkillType.None };

    /// <summary>Whether the skills that are left have gone to another piece.</summary>
    public bool IsHandedOver { get; private set; }

    public bool ChangesPieces => InGameConst.RandomChangeShapes.Contains(FirstShape);
    /// <summary>The pieces that a change skill replaces, with the new ones.</summary>
    public IReadOnlyList<(PieceModel Old, PieceModel Changed)> ChangeMap => _changeMap;

    public void AddAffectedPiece(PieceModel piece) => _affectedPieces.Add(piece);
    public void MarkHandedOver() => IsHandedOver = true;

    protected void SetSkills(SkillPieceModel other)
    {
        Take(_mainSkills, other._mainSkills);
        Take(_subSkills, other._subSkills);
        Take(_shapes, other._shapes);

        static void Take<T>(List<T> own, List<T> others)
        {
            own.Clear();
            own.AddRange(others);
        }
    }

    protected void SetShape(SkillShape shape)
    {
        _shapes.Clear();
        _shapes.Add(shape);
    }

    /// <summary>Applies what the first skill does to the enemies besides its effect on the board, if anything.</summary>
    public void AffectEnemies()
    {
        if (!IsEffectCancelled && FirstMainSkill is { AfterEffectType: not SkillPieceEnemyEffect.None } skill)
            EventBus.Instance.Publish(new SkillPieceEnemyEffectMessage(skill.AfterEffectType, skill.AfterEffectCount));
    }

    protected void RemoveFirstSkill()
    {
        if (_mainSkills.Count > 0)
        {
            _mainSkills.RemoveAt(0);
            _subSkills.RemoveAt(0);
        }
        if (_shapes.Count > 0) _shapes.RemoveAt(0);
    }

    /// <summary>Passes the skills of this piece on to <paramref name="next"/>, without the one that has fired.</summary>
    public RemainingSkillPieceModel HandOver(RemainingSkillPieceModel next)
    {
        next.SetSkills(this);
        next.DropFirstSkill();
        MarkHandedOver();
        return next;
    }

    public void SetPartner(PieceModel partner, bool isSameColumn, bool mergeSkills)
    {
        Partner = partner;
        IsPartnerInSameColumn = isSameColumn;
        if (partner is SkillPieceModel other)
        {
            if (!mergeSkills) return;
            _mainSkills.AddRange(other._mainSkills);
            _subSkills.AddRange(other._subSkills);
            _shapes.AddRange(other._shapes);
        }
        else if (ShapeOf(partner.Type) is { } shape) _shapes.Add(shape);
    }

    protected static SkillShape? ShapeOf(PieceType type) => type switch
    {
        PieceType.KickVertical => SkillShape.KickVertical,
        PieceType.KickHorizontal => SkillShape.KickHorizontal,
        PieceType.Punch => SkillShape.Punch,
        _ => null,
    };

    /// <summary>
    /// Uses random numbers of its own, so that the skill hits the cells that the player was shown, and showing them doesn't change the battle.
    /// </summary>
    public override IReadOnlyList<BoardCell> GetEffectCells()
    {
        if (IsEffectCancelled) return [];
        var dice = Dice.Shared.State;
        Dice.Shared.Seed(_seed);
        var cells = ChooseCells();
        Dice.Shared.State = dice;
        return cells;
    }

    IReadOnlyList<BoardCell> ChooseCells()
    {
        if (!ChangesPieces) return SkillRangeCalculator.CalculateRange(Cell, FirstShape, FirstMainSkill?.Record);
        ChooseChanges(FirstMainSkill!);
        return [.. _changeMap.Select(change => change.Old.Cell)];
    }

    public override IReadOnlyList<PieceModel> ComputeTargets(BoardGrid grid)
    {
        var targets = base.ComputeTargets(grid);
        SkillRangeCalculator.WeakenObstacles(FirstShape, ReachedCells);
        return targets;
    }

    void ChooseChanges(MainSkill skill)
    {
        var row = skill.Record;
        var count = Int(row.Value1);
        PieceColor[] newColors = [.. row.Value3.Split(',').Select(color => (PieceColor)Int(color))];
        PieceType[] newTypes = FirstShape switch
        {
            SkillShape.RandomChangePunch => [PieceType.Punch],
            SkillShape.RandomChangeKick => [PieceType.KickHorizontal, PieceType.KickVertical],
            _ => [PieceType.Normal],
        };

        // Plain pieces can be changed, and the skill piece itself.
        IEnumerable<PieceModel> candidates = BoardModel.Instance
            .PickPieces(-1, SkillRangeCalculator.ColorsOf(row.Value2), [PieceType.Normal, .. InGameConst.CharaSkillPieceTypes], withoutStatuses: true)
            .Where(piece => piece.Type == PieceType.Normal || piece.Cell == Cell);
        // If there is only one new colour, leave out pieces that already have it.
        if (FirstShape == SkillShape.RandomChange)
        {
            candidates = SkillRangeCalculator.InArea(candidates, Cell, row);
            if (newColors is [var only]) candidates = candidates.Where(piece => piece.Color != only);
        }

        _changeMap.Clear();
        foreach (var old in candidates.ToList().Shuffle().Take(count))
        {
            var color = newColors.GetAtRandom();
            _changeMap.Add((old, new PieceModel(color, newTypes.GetAtRandom(), old.Cell)));
        }
    }

    public override void FinishDelete()
    {
        if (!IsEffectCancelled) ApplySubSkill();
        base.FinishDelete();
    }

    /// <summary>Applies the sub skill at the first call; later ones do nothing.</summary>
    internal void ApplySubSkill()
    {
        if (HasSubSkill && !_isSubSkillApplied) SubSkillApplier.Apply(FirstSubSkill!, CharacterUniqId);
        _isSubSkillApplied = true;
    }

    /// <summary>The copy has the courier's own skills only.</summary>
    public override PieceModel CreateCopy(BoardCell generatePosition) =>
        new SkillPieceModel(CharacterUniqId, SourceCharacterIds, Color, generatePosition, generatePosition, playsEntryShot: false);
}
