using System.Globalization;
using System.Runtime.InteropServices;
using System.Text.Json;
using Ostra.InGame;

namespace Ostra;

/// <summary>
/// The player's moves in the last battle, so that some battles can be sent for
/// analysis. Each move has a row in the table, and the next battle reuses the rows.
/// </summary>
public static class PuzzleLogAPI
{
    static List<PlayerPuzzleLogDetailRecord> Details => Player.PlayerPuzzleLogDetailList;

    public static PlayerPuzzleLogRecord? GetLog() => Player.PlayerPuzzleLog;
    public static IReadOnlyList<PlayerPuzzleLogDetailRecord> GetDetails() => Details;
    public static PlayerLastInGameStateRecord? GetLastInGameState() => LastInGameStateAPI.Get();

    public static void Initialize()
    {
        if (GetLog() is null) Store.Save(new PlayerPuzzleLogRecord { Id = 1 });
    }

    /// <param name="hp">The remaining hit points of a raid's boss; otherwise 0.</param>
    public static void SetHead(StageType type, int seed, int stageId, long hp)
    {
        Initialize();
        Store.Change(GetLog(), row =>
        {
            row.StageType = (int)type;
            row.RandomSeed = seed;
            row.StageId = stageId;
            row.HpBig = hp;
        });
    }

    public static void BeginLog(StageType type, int seed, int stageId, long hp) => Store.InTransaction(() =>
    {
        SetHead(type, seed, stageId, hp);
        Store.ChangeList(Details, row =>
        {
            row.MoveCount = 0;
            row.PuzzleLogType = 0;
            row.Parameters = "";
        });
    });

    public static void AddMove(int move, BoardCell from, BoardCell to, float number) =>
        WriteDetail(move, PuzzleLogType.MovePiece, Text($"{from.X},{from.Y},{to.X},{to.Y},{number}"));
    public static void AddSkillTouch(int move, BoardCell cell, float number) =>
        WriteDetail(move, PuzzleLogType.TouchSkillPiece, Text($"{cell.X},{cell.Y},{number}"));

    static string Text(FormattableString text) => text.ToString(CultureInfo.InvariantCulture);

    public static void WriteDetail(int move, PuzzleLogType type, string parameters)
    {
        var place = Details.ElementAtOrDefault(move - 1) ?? new() { Id = Store.NextId<PlayerPuzzleLogDetailRecord>() };
        Store.WithoutSync(() => Store.Change(place, row =>
        {
            row.MoveCount = move;
            row.PuzzleLogType = (int)type;
            row.Parameters = parameters;
        }));
    }

    public static (BoardCell From, BoardCell To, float Number) ParseMove(string parameters) =>
        Numbers(parameters) is [var fromX, var fromY, var toX, var toY, var number]
            ? (new((int)fromX, (int)fromY), new((int)toX, (int)toY), number) : default;
    public static (BoardCell Cell, float Number) ParseSkillTouch(string parameters) =>
        Numbers(parameters) is [var x, var y, var number] ? (new((int)x, (int)y), number) : default;

    static float[] Numbers(string parameters) =>
        [.. parameters.Split(',').Select(text => float.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : 0)];

    // Sending

    /// <summary>Returns "" if there are no moves.</summary>
    public static string BuildUploadText()
    {
        var moves = Details.Where(row => row.MoveCount > 0)
            .Select(row => new PlayerPuzzleLogDetailForJson(row.MoveCount, row.PuzzleLogType, row.Parameters)).ToList();
        if (moves.Count == 0 || GetLog() is not { } head) return "";
        List<PlayerDeckListForJson> decks = head.StageType == (int)StageType.Raid
            ? [.. Enumerable.Range(1, RaidDeckAPI.DeckCount).Select(RaidDeck)] : [CurrentDeck()];
        var members = decks.SelectMany(deck => deck.PlayerDecks).ToList();
        var couriers = CharacterAPI.FindAll([.. members.Select(slot => slot.CharacterSlot)]);
        var cards = SupportCardAPI.GetMany([.. members.SelectMany(slot => (int[])[slot.CardSlot1, slot.CardSlot2, slot.CardSlot3])]);
        var parts = SkillDeckAPI.GetDeck(1).Select(slot => SkillDeckPartAPI.GetPart((SkillDeckPartsType)slot.PartsType, slot.PartSlot))
            .OfType<IPlayerSkillDeckPartRecordView>();
        var device = $"app version:{AppVersionCheck.Current} masterVersion:{VersionAPI.Get()?.GameVersion ?? 0} "
            + $"os_name:{RuntimeInformation.OSDescription} device_name:{RuntimeInformation.RuntimeIdentifier}";
        var isBoosted = GetLastInGameState()?.IsUseBoosterChance ?? false;
        var log = new PuzzleLogDetailForJson(
            new(head.StageType, head.RandomSeed, head.StageId, head.HpBig, isBoosted), moves, decks,
            couriers.ConvertAll(row =>
                new PlayerCharacterInventoryForJson(row.UniqId, row.Level, row.Exp, row.LimitBreakCount, row.PossessionCount, row.SkillLevel)),
            cards.ConvertAll(row =>
                new PlayerSupportCardInventoryForJson(row.UniqId, row.Level, row.Exp, row.LimitBreakCount, row.PossessionCount)),
            [.. parts.Select(part =>
                new PlayerSkillDeckPartForJson(part.Id, part.PartsType, part.Rarity, part.Level, part.PartsPowerId, part.SkillSlot1,
                    part.SkillSlot2, part.SkillSlot3, part.SkillSlot4, part.IsFavorite, part.CreatedAt))],
            device);
        return Uri.EscapeDataString(JsonSerializer.Serialize(log));
    }

    static PlayerDeckListForJson RaidDeck(int deck) => WithoutEmptySlots(RaidDeckAPI.GetDeck(deck).Select(row =>
        new PlayerDeckForJson(row.DeckId, row.DeckSlotNumber, row.CharacterSlot, row.CardSlot1, row.CardSlot2, row.CardSlot3)));

    static PlayerDeckListForJson CurrentDeck() => WithoutEmptySlots(DeckAPI.GetCurrentDeck().Select(row =>
        new PlayerDeckForJson(row.DeckId, row.DeckSlotNumber, row.ChracterSlot, row.CardSlot1, row.CardSlot2, row.CardSlot3)));

    static PlayerDeckListForJson WithoutEmptySlots(IEnumerable<PlayerDeckForJson> slots) =>
        new([.. slots.Where(slot => slot.CharacterSlot != 0)]);

    public static Task SendLog(string text) =>
        text == "" ? Task.CompletedTask : GameApi.Instance.SendActionLog(ActionLogType.PuzzleLog, text);
}
