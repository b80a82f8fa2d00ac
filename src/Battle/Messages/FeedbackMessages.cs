namespace Ostra.InGame;

/// <summary>This file: highlights and shakes. This message ends the highlights of pieces, characters and enemies.</summary>
public sealed record ClearHighlightsMessage;

public sealed record HighlightCharactersMessage(bool IsOn, IReadOnlyList<int> CharacterIndices)
{
    internal static readonly IReadOnlyList<int> WholeParty = [1, 2, 3, 4, 5, 6];

    public HighlightCharactersMessage(bool isOn) : this(isOn, WholeParty) { }
}

public sealed record HighlightEnemiesMessage(bool IsOn, IReadOnlyList<int> EnemyIndices)
{
    static readonly IReadOnlyList<int> AllEnemies = [1, 2, 3];

    public HighlightEnemiesMessage(bool isOn) : this(isOn, AllEnemies) { }
}

/// <summary>
/// With <paramref name="PieceIds"/>, exactly these pieces are highlighted and no others.
/// Otherwise, <paramref name="IsOn"/> applies to every piece of these types and colours.
/// </summary>
public sealed record HighlightPiecesMessage(
    bool IsOn, IReadOnlyList<PieceType> Types, IReadOnlyList<PieceColor> Colors, IReadOnlyList<int>? PieceIds = null)
{
    public HighlightPiecesMessage(bool isOn) : this(isOn, AllPieceTypes.List, InGameConst.PieceColors) { }
    public HighlightPiecesMessage(bool isOn, IReadOnlyList<PieceType> types) : this(isOn, types, InGameConst.PieceColors) { }
    public HighlightPiecesMessage(bool isOn, IReadOnlyList<PieceColor> colors) : this(isOn, AllPieceTypes.List, colors) { }
    public HighlightPiecesMessage(bool isOn, IReadOnlyList<int> pieceIds) : this(isOn, [], [], pieceIds) { }
}

/// <summary>Highlights the move counter. Despite the name, the board itself isn't highlighted.</summary>
public sealed record HighlightBoardMessage(bool IsOn);

/// <summary>In a lesson, only these pieces can be touched.</summary>
public sealed record SetTutorialPiecesMessage(IReadOnlyList<int> PieceIds);

/// <summary>Shakes the whole stage.</summary>
public sealed record VibrateMessage(StageShakeSize Size);

/// <summary>Makes the device vibrate. Despite the name, nothing on the screen shakes.</summary>
public sealed record BoardShakeMessage(ShakeSize Size);

public sealed record EnemyAreaShakeMessage(EnemyAreaShakeSize Size);

public sealed record CharacterShakeMessage(CharacterShakeSize Size, IReadOnlyList<int> CharacterIndices)
{
    public CharacterShakeMessage(CharacterShakeSize size) : this(size, HighlightCharactersMessage.WholeParty) { }
}

public sealed record EnemyStateNameMessage(string StateName);
