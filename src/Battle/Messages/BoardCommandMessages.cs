namespace Ostra.InGame;

/// <summary>This file: messages that make the board remove, replace and chain pieces. This one removes the piece on a cell.</summary>
public sealed record RemovePieceMessage(int X, int Y);

public sealed record RemovePiecesMessage(IReadOnlyList<int> PieceIds);

public sealed record RemoveRandomPiecesMessage(int Count, IReadOnlyList<PieceColor> Colors, IReadOnlyList<PieceType> Types)
{
    public RemoveRandomPiecesMessage(int count) : this(count, InGameConst.PieceColors, AllPieceTypes.List) { }
    public RemoveRandomPiecesMessage(int count, IReadOnlyList<PieceColor> colors) : this(count, colors, AllPieceTypes.List) { }
    public RemoveRandomPiecesMessage(int count, IReadOnlyList<PieceType> types) : this(count, InGameConst.PieceColors, types) { }
}

/// <summary>The piece becomes a kick or a punch.</summary>
public sealed record ChangeToRandomSpecialPieceMessage(int PieceId, bool IsHighlighted);

public sealed record ChangeToFirePieceMessage(int PieceId, bool IsHighlighted);

public sealed record PutTrapDrumMessage(int PieceId, bool IsHighlighted, int Strength, PieceColor Color);

public sealed record PutTrapConeMessage(int PieceId, bool IsHighlighted);

public sealed record PutTrapWoodenBoxMessage(int PieceId, bool IsHighlighted, int Strength, PieceColor Color);

public sealed record PutFallPieceMessage(int PieceId, bool IsHighlighted);

/// <summary>Turns the piece into a skill piece. Despite its name, <paramref name="SkillIds"/> holds the indexes of the characters that it comes from.</summary>
public sealed record PutSkillPieceMessage(int PieceId, int CharacterId, bool IsHighlighted, IReadOnlyList<int> SkillIds);

public sealed record PutTrapSmokeMessage(int PieceId, int Strength);

public sealed record PutChainMessage(int PieceId, int Strength);

public sealed record AddGimmickMessage(IGimmickModel Gimmick);

public sealed record AddBoardEffectMessage(IBoardEffect Effect);

/// <summary>Removes the board-wide effects that belong to a party character.</summary>
public sealed record RemoveBoardEffectMessage(int CharacterIndex);

public sealed record ClearBoardEffectsMessage;

/// <summary>Applies an effect that acts at the end of every turn.</summary>
public sealed record BoardEffectTriggeredMessage(IBoardEffect Effect);

static class AllPieceTypes
{
    /// <summary>Every type that a piece can have, in the order of their numbers.</summary>
    public static readonly IReadOnlyList<PieceType> List = [.. Enum.GetValues<PieceType>().Where(type => type != PieceType.None)];
}
