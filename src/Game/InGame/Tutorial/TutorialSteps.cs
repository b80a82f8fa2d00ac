/*
 * Holds the scripted tutorials as one table of records, so a lesson is changed by editing rows.
 * Each row names its stage and turn, and its type says what happens: a message, a highlight, an
 * arrow, a hand, a limit on touch or a popup. The records carry parameters and do nothing
 * themselves; a reader of the table has to match stage and turn and act on them. Messages go by
 * their place in the table while other steps point at them by Order, so inserting a message in a
 * turn shifts what the later orders of that turn refer to.
 */
using Ostra.Stores;

namespace Ostra.InGame.Tutorial;

/// <summary>
/// A step in the tutorial of a stage. It belongs to a turn (the number of moves
/// made, or -1 after the stage) and runs with one of that turn's messages.
/// </summary>
/// <param name="Order">0 runs before the first message, 1 with it, and so on. Messages ignore it: they are shown in the order of the list.</param>
abstract record TutorialStep(int StageId, int MoveCount, int Order)
{
    /// <summary>Whether the step also runs if the player skips the messages.</summary>
    public bool RunOnSkip { get; init; }
}

/// <summary>
/// Number is text because it goes into the key as written, leading zero included. It runs on
/// through the whole stage and does not restart with the turn: stage 1001 uses 01 to 03 in turn 0,
/// 04 to 07 in turn 1 and 08 after the stage.
/// </summary>
sealed record TutorialMessageStep(int StageId, int MoveCount, int Order, string Number, bool IsBelow = true,
    TutorialCharaImageType Expression = TutorialCharaImageType.Default)
    : TutorialStep(StageId, MoveCount, Order)
{
    /// <summary>
    /// Built from the stage and number, so renumbering a row also changes which text it needs.
    /// Stage 1001 with "04" gives in-game-tutorial-view-stage-1001-message-04.
    /// </summary>
    public string MessageKey => $"in-game-tutorial-view-stage-{StageId}-message-{Number}";
}

/// <summary>
/// A row with a single cell has to spell out new BoardCell(x, y). A bare new(x, y) in that place
/// would be taken for the array itself and not compile; with two or more cells the short form
/// works.
/// </summary>
sealed record TutorialFocusPieceStep(int StageId, int MoveCount, int Order, params BoardCell[] Cells)
    : TutorialStep(StageId, MoveCount, Order);
/// <summary>
/// Everything after the third argument is an enemy number, which is easy to misread in a row of
/// plain integers: (1010, 1, 2, 1, 3) means turn 1, order 2, enemies 1 and 3.
/// </summary>
sealed record TutorialFocusEnemyStep(int StageId, int MoveCount, int Order, params int[] EnemyNumbers)
    : TutorialStep(StageId, MoveCount, Order);
sealed record TutorialArrowToTargetPieceStep(int StageId, int MoveCount, int Order) : TutorialStep(StageId, MoveCount, Order);
sealed record TutorialArrowToMovesStep(int StageId, int MoveCount, int Order) : TutorialStep(StageId, MoveCount, Order);
sealed record TutorialArrowToDeckStep(int StageId, int MoveCount, int Order) : TutorialStep(StageId, MoveCount, Order);

/// <param name="ClipName">How the hand moves between the cells; empty for one that points.</param>
sealed record TutorialHandStep(int StageId, int MoveCount, int Order, string ClipName, params BoardCell[] Cells)
    : TutorialStep(StageId, MoveCount, Order);

/// <summary>Only these pieces can be touched in this turn.</summary>
sealed record TutorialTouchablePieceStep(int StageId, int MoveCount, params BoardCell[] Cells) : TutorialStep(StageId, MoveCount, 0);

/// <summary>Ends the highlights when the messages are over.</summary>
sealed record TutorialAutoUnFocusStep(int StageId, int MoveCount) : TutorialStep(StageId, MoveCount, 0);

/// <summary>Pictures that explain something, after the messages.</summary>
sealed record TutorialPopupStep(int StageId, int MoveCount, Func<IReadOnlyList<HelpPage>> Pages) : TutorialStep(StageId, MoveCount, 0);

static class TutorialSteps
{
    /// <summary>
    /// Keep the messages of a turn in reading order, since their own Order has no effect. For other
    /// steps, count the messages of the same stage and turn: in turn 1 of stage 1001 these are 04,
    /// 05, 06 and 07, so the arrow to the moves with order 4 comes with 07, although its row stands
    /// above that message. A step that the player can't do without needs RunOnSkip, as the focus in
    /// stage 1003 has.
    /// </summary>
    public static readonly IReadOnlyList<TutorialStep> All =
    [
        new TutorialMessageStep(1001, 0, 0, "01"),
        new TutorialFocusPieceStep(1001, 0, 1, new(3, 0), new(3, 1), new(2, 2)),
        new TutorialHandStep(1001, 0, 1, "Right", new(2, 2), new(3, 2)),
        new TutorialMessageStep(1001, 0, 1, "02"),
        new TutorialMessageStep(1001, 0, 2, "03"),
        new TutorialMessageStep(1001, 1, 0, "04", Expression: TutorialCharaImageType.Smile),
        new TutorialArrowToTargetPieceStep(1001, 1, 1),
        new TutorialMessageStep(1001, 1, 1, "05"),
        new TutorialMessageStep(1001, 1, 2, "06"),
        new TutorialArrowToMovesStep(1001, 1, 4),
        new TutorialMessageStep(1001, 1, 3, "07"),
        new TutorialAutoUnFocusStep(1001, 1),
        new TutorialMessageStep(1001, -1, 0, "08", IsBelow: false),

        new TutorialTouchablePieceStep(1002, 0, new BoardCell(4, 2)),
        new TutorialHandStep(1002, 0, 0, "Left", new(3, 2), new(4, 2)),
        new TutorialMessageStep(1002, 0, 0, "01"),
        new TutorialFocusPieceStep(1002, 0, 0, new(3, 1), new(4, 2), new(3, 3), new(3, 4)),
        new TutorialTouchablePieceStep(1002, 1, new BoardCell(4, 5)),
        new TutorialMessageStep(1002, 1, 0, "02"),
        new TutorialFocusPieceStep(1002, 1, 0, new BoardCell(3, 4)),
        new TutorialMessageStep(1002, 1, 1, "03"),
        new TutorialFocusPieceStep(1002, 1, 1, new(2, 4), new(3, 4), new(4, 5)),
        new TutorialHandStep(1002, 1, 1, "Up", new(4, 4), new(4, 5)),
        new TutorialMessageStep(1002, 2, 0, "04", IsBelow: false),
        new TutorialMessageStep(1002, 2, 1, "05", IsBelow: false),
        new TutorialPopupStep(1002, 2, () => [SpecialPieces(1), SpecialPieces(2), SpecialPieces(3)]),
        new TutorialAutoUnFocusStep(1002, 2),
        new TutorialMessageStep(1002, -1, 0, "06", IsBelow: false),

        new TutorialArrowToDeckStep(1003, 0, 0),
        new TutorialMessageStep(1003, 0, 0, "01", IsBelow: false),
        new TutorialMessageStep(1003, 0, 1, "02", IsBelow: false),
        new TutorialMessageStep(1003, 0, 2, "03", IsBelow: false),
        new TutorialMessageStep(1003, 0, 3, "04"),
        new TutorialHandStep(1003, 0, 4, "Up", new(4, 3), new(4, 2)),
        new TutorialFocusPieceStep(1003, 0, 4, new(3, 2), new(4, 3), new(5, 2)) { RunOnSkip = true },
        new TutorialTouchablePieceStep(1003, 0, new BoardCell(4, 3)),
        new TutorialMessageStep(1003, 1, 0, "05"),
        new TutorialFocusPieceStep(1003, 1, 0, new BoardCell(3, 2)),
        new TutorialHandStep(1003, 1, 0, "", new BoardCell(3, 2)),
        new TutorialAutoUnFocusStep(1003, 1),
        new TutorialMessageStep(1003, -1, 0, "06", IsBelow: false),
        new TutorialMessageStep(1003, -1, 1, "07", IsBelow: false),

        new TutorialAutoUnFocusStep(1010, 0),
        new TutorialFocusEnemyStep(1010, 0, 0, 2),
        new TutorialMessageStep(1010, 0, 0, "01"),
        new TutorialMessageStep(1010, 0, 1, "02"),
        new TutorialMessageStep(1010, 0, 2, "03"),
        new TutorialMessageStep(1010, 0, 3, "04"),
        new TutorialAutoUnFocusStep(1010, 1),
        new TutorialMessageStep(1010, 1, 0, "05"),
        new TutorialMessageStep(1010, 1, 1, "06"),
        new TutorialFocusEnemyStep(1010, 1, 2, 1, 3),
    ];

    /// <summary>
    /// Reached through the Pages delegate, so the texts are looked up when the pages are asked for
    /// and not when the table is built; calling it directly in a row would fix them at type
    /// initialization. The page number is padded in the text key but not in the image name: page 2
    /// gives description-02 and img_tutorial_01_2.
    /// </summary>
    static HelpPage SpecialPieces(int page) =>
        new(TutorialType.None, TutorialContentType.Image, page, LocalizedText.Get("in-game-tutorial-view-stage-1002-popup-title"),
            LocalizedText.Get($"in-game-tutorial-view-stage-1002-popup-description-{page:00}"), $"img_tutorial_01_{page}");
}
