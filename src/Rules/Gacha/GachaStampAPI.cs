/*
 * Keeps two kinds of player rows: the progress of each stamp card, and the courier chosen for a
 * card's selectable reward. Changes to progress go through Change, which creates a missing card
 * first, so callers needn't register it. EnsureSelection joins the two: it reads the gacha's draws
 * and, for step-up gachas, the card's current phase, to find which draw the choice belongs to.
 */
namespace Ostra;

/// <summary>How far the player's stamp cards are.</summary>
public static class GachaStampAPI
{
    static List<PlayerGachaStampRecord> Rows => Player.PlayerGachaStampList;

    public static IReadOnlyList<PlayerGachaStampRecord> GetAll() => Rows;

    /// <summary>
    /// Looks up by gachaStampId alone; gachaId is only stored when a row is added, so gachas with
    /// the same card share its progress.
    /// </summary>
    public static PlayerGachaStampRecord GetOrCreate(int gachaId, int gachaStampId) => Rows.Find(row => row.GachaStampId == gachaStampId)
        ?? Store.Add(new PlayerGachaStampRecord { GachaId = gachaId, GachaStampId = gachaStampId, StampPhase = 1 });

    /// <summary>
    /// Returns null while the card is in another phase, since SetPhase overwrites the phase in the
    /// card's row.
    /// </summary>
    public static PlayerGachaStampRecord? FindPhase(int gachaStampId, int stampPhase) =>
        Rows.Find(row => row.GachaStampId == gachaStampId && row.StampPhase == stampPhase);

    /// <summary>
    /// The count is the new total, not an increment, and StampCountInPhase stays as it is.
    /// </summary>
    public static void SetStampCount(int gachaId, int gachaStampId, int count)
    {
        Analytics.GachaStamp(gachaStampId, count);
        Change(gachaId, gachaStampId, card => card.StampCount = count);
    }

    public static void SetStampCountInPhase(int gachaId, int gachaStampId, int count) =>
        Change(gachaId, gachaStampId, card => card.StampCountInPhase = count);

    public static void SetPhase(int gachaId, int gachaStampId, int phase, int countInPhase, int loopCount) =>
        Change(gachaId, gachaStampId, card =>
        {
            card.StampPhase = phase;
            card.StampCountInPhase = countInPhase;
            card.PhaseLoopCount = loopCount;
        });

    static void Change(int gachaId, int gachaStampId, Action<PlayerGachaStampRecord> change) =>
        Store.Change(GetOrCreate(gachaId, gachaStampId), change);
}

/// <summary>The couriers that the player has chosen as rewards of stamp cards.</summary>
public static class GachaStampSelectFixAPI
{
    static List<PlayerGachaStampSelectFixRecord> Rows => Player.PlayerGachaStampSelectFixList;

    public static IReadOnlyList<PlayerGachaStampSelectFixRecord> GetAll() => Rows;
    public static PlayerGachaStampSelectFixRecord? Find(int gachaStampId, int gachaDetailId) =>
        Rows.Find(row => row.GachaStampId == gachaStampId && row.GachaDetailId == gachaDetailId);
    public static List<PlayerGachaStampSelectFixRecord> GetUnselected() => Rows.FindAll(row => row.SelectCharacterId == 0);

    /// <param name="characterId">0 while no courier is chosen.</param>
    public static void SetSelection(int gachaStampId, int gachaDetailId, int characterId)
    {
        var choice = Find(gachaStampId, gachaDetailId)
            ?? new() { Id = Store.NextId<PlayerGachaStampSelectFixRecord>(), GachaStampId = gachaStampId, GachaDetailId = gachaDetailId };
        Store.Change(choice, row => row.SelectCharacterId = characterId);
    }

    public static void EnsureSelections(IEnumerable<GachaBaseEntity> gachas)
    {
        foreach (var gacha in gachas) EnsureSelection(gacha);
    }

    /// <summary>Adds an empty choice if the gacha's stamp card lets the player choose a courier.</summary>
    public static void EnsureSelection(GachaBaseEntity gacha)
    {
        var details = GachaAPI.GetDetailEntriesOfGacha(gacha.GachaId, gacha.GachaType);
        if (details.FirstOrDefault(row => row.GachaStampId > 0) is not { } detail) return;
        // Immediate tickets are filtered out of details, so this searches the unfiltered rows.
        if (GachaAPI.FindDetailEntryByCostType(gacha.GachaId, ItemType.ImmediateGachaDefiniteSelect, gacha.GachaType) is null) return;
        if (gacha.GachaType == nameof(GachaType.StepUp))
        {
            var card = GachaStampAPI.GetOrCreate(gacha.GachaId, detail.GachaStampId);
            // The reward's place in the phase also serves as the index of the draw: a selectable
            // courier as third reward gives place 2 and so details[2]. FindIndex gives -1 if this
            // phase has no such reward.
            var place = GachaAPI.GetStampPhaseRewards(card.GachaStampId, card.StampPhase)
                .FindIndex(row => row.ItemType == (int)ItemType.ImmediateGachaDefiniteSelect);
            if (place < 0 || place >= details.Count) return;
            detail = details[place];
        }
        // A choice that exists is left alone, because SetSelection would reset the chosen courier
        // to 0.
        if (Find(detail.GachaStampId, detail.GachaDetailId) is null) SetSelection(detail.GachaStampId, detail.GachaDetailId, 0);
    }
}
