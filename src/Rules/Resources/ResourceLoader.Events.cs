/*
 * Finds the pictures and templates of events, raids, the idle event and mini-games. Event banners
 * and logos get their path from EventPath, which combines the letter of the event's kind with its
 * number, and callers add an ending. Box gacha and raid stage pictures first need a row from
 * DataContainers, and without that row the result is null. Most of the remaining methods put a
 * name or number into a fixed path and pass it to the shared loading methods.
 */
namespace Ostra;

partial class ResourceLoader
{
    /// <summary>
    /// Rankings is the path of one sheet, whereas IdleObjects is a folder that template names are
    /// appended to, so it needs its closing slash.
    /// </summary>
    const string Rankings = "Sprite/OutGame/EventScoreRankingPopup/EventScoreRankingPopup", IdleObjects = "Prefab/Event/IdleEvent/InGame/";

    // Each event has its own folder of banners. Its name contains a letter for the kind of event, and the event's number: ev_m_001.

    public static string GetEventKindLetter(EventKind kind) =>
        kind switch { EventKind.Marathon => "m", EventKind.Raid => "r", EventKind.Idle => "i", _ => "" };

    public static Sprite? LoadEventBanner(EventKind kind, int number) => EventPath(kind, number) is { } path ? LoadForGame(path) : null;
    /// <summary>
    /// The test for null has to come before the ending is added: in C#, null + "_pass" is simply
    /// "_pass", which would be loaded as a path.
    /// </summary>
    public static Sprite? LoadEventPassBanner(EventKind kind, int number) =>
        EventPath(kind, number) is { } path ? LoadForGame(path + "_pass") : null;
    /// <summary>
    /// No test for null is needed here or in the two logo methods below, because each passes a
    /// fixed kind that has a letter.
    /// </summary>
    public static Sprite? LoadMarathonLogo(int marathon) => LoadForScene(EventPath(EventKind.Marathon, marathon) + "_logo");
    public static Sprite? LoadRaidLogo(int raid) => LoadForScene(EventPath(EventKind.Raid, raid) + "_logo");
    public static Sprite? LoadIdleEventLogo(int idle) => LoadForGame(EventPath(EventKind.Idle, idle) + "_logo");

    /// <summary>
    /// Null for a kind without a letter. The folder and the file repeat the same code, so marathon
    /// 7 gives Sprite/OutGame/Banner/Event/ev_m_007/bnr_ev_m_007. That is the banner itself; the
    /// pass banner and the logo add their endings to it.
    /// </summary>
    static string? EventPath(EventKind kind, int number) =>
        GetEventKindLetter(kind) is { Length: > 0 } letter ? $"Sprite/OutGame/Banner/Event/ev_{letter}_{number:D3}/bnr_ev_{letter}_{number:D3}" : null;

    public static Sprite? LoadBoxGachaMainImage(int boxGachaId) =>
        BoxGacha(boxGachaId) is { } box ? LoadSpriteByPath(box.BgTexturePath) : null;
    /// <summary>
    /// Both box gacha images have their full path in the row, so new ones need only data and no
    /// naming rule here.
    /// </summary>
    public static Sprite? LoadBoxGachaSubImage(int boxGachaId) =>
        BoxGacha(boxGachaId) is { } box ? LoadSpriteByPath(box.CurrencyTexturePath) : null;

    /// <summary>
    /// A list that isn't loaded is treated like a missing row: both give null, and nothing is
    /// logged.
    /// </summary>
    static BoxGachaBaseEntity? BoxGacha(int boxGachaId) =>
        DataContainers.Instance.Gacha.BoxGachaBaseList?.Find(row => row.BoxGachaId == boxGachaId);

    /// <summary>The icon of the points that an event gives.</summary>
    public static Sprite? LoadEventPointIcon(EventKind kind) => kind switch
    {
        EventKind.Marathon => LoadFromSheet("Sprite/InGame/Result", "icon_eventpoint"),
        EventKind.Raid => LoadFromSheet("Sprite/InGame/Result", "icon_raidpoint"),
        EventKind.Idle => LoadDrivePointIcon(),
        _ => null,
    };
    /// <summary>
    /// The rank isn't padded: rank 1 asks for icon_event_ranking_1.
    /// </summary>
    public static Sprite? LoadEventScoreRankingIcon(int rank) => LoadFromSheet(Rankings, $"icon_event_ranking_{rank}");

    // Raid

    public static Sprite? LoadRaidBackground(int raidStageId) =>
        RaidStage(raidStageId) is { } stage ? LoadForScene($"Sprite/OutGame/Bg/RaidBg/raid_bg_{stage.BackGroundImageId}") : null;

    /// <param name="textFolder">Where the raid keeps the pictures of its texts.</param>
    public static Sprite? LoadRaidStageLevelText(int raidStageId, string textFolder) =>
        RaidStage(raidStageId) is { } stage
            ? LoadFromSheet("Sprite/OutGame/RaidEventTop/" + textFolder, "img_text_raid_" + Lower((RaidStageLevel)stage.StageLevel)) : null;

    /// <summary>
    /// The team number is padded to two digits, so team 3 uses img_header_team_03.
    /// </summary>
    public static Sprite? LoadTeamDeckHeader(int team) => LoadFromSheet("Sprite/OutGame/TeamDeck/team_deck", $"img_header_team_{team:D2}");

    /// <summary>
    /// Shared by the background and the level text, which return null when this does. Unlike
    /// BoxGacha, it logs the id that it couldn't find.
    /// </summary>
    static RaidStageEntity? RaidStage(int raidStageId)
    {
        // The null-conditional call makes an unloaded list end in the same error as an unknown
        // stage, so the message alone doesn't tell the two apart.
        var stage = DataContainers.Instance.Raid.RaidStageList?.Find(row => row.RaidStageId == raidStageId);
        if (stage is null) Log.Error($"raidStageEntity is null. stageId:{raidStageId}");
        return stage;
    }

    // Idle

    public static Sprite? LoadIdleChapterImage(string chapter) =>
        LoadFromSheet("Sprite/Event/IdleEvent/InGame/CourseStartClear", "img_chapter_" + chapter);

    /// <param name="layer">From 1, the furthest first; a layer that isn't there is hidden.</param>
    public static Sprite? LoadIdleBackgroundSprite(int background, IdleContentKind kind, int layer) =>
        LoadForScene($"Sprite/InGame/Bg/IdleBg/idle_bg_2{background:D3}{(int)kind}_{layer:D2}");

    public static Template? LoadIdleBikeCharacterTemplate(string name) => LoadTemplateForScene("Prefab/Chara/SD_Bike_IdleEvent/" + name);
    public static Sprite? LoadBikeThumbnail(string name) => LoadForGame("Sprite/Chara/Thumb_Bike/" + name);
    public static Template? LoadIdleDrivePointItemTemplate() => LoadTemplateForScene(IdleObjects + "item_DP");
    public static Template? LoadIdleWashSpongeTemplate() => LoadTemplateForScene(IdleObjects + "Wash/Sponge");
    public static Template? LoadIdleWashDirtTemplate() => LoadTemplateForScene(IdleObjects + "Wash/Dirt");
    public static Template? LoadIdleEmoteBalloonTemplate() => LoadTemplateForScene(IdleObjects + "IdleEventEmoteBalloonView");
    public static Template? LoadIdleRewardBalloonTemplate() => LoadTemplateForScene(IdleObjects + "IdleEventRewardBalloonView");
    public static Template? LoadIdleTextBalloonTemplate() => LoadTemplateForScene(IdleObjects + "IdleEventTextBalloonView");
    /// <summary>
    /// LoadEventPointIcon also returns this icon for the idle event, so a change here shows in both
    /// places.
    /// </summary>
    public static Sprite? LoadDrivePointIcon() => LoadFromSheet("Sprite/Event/IdleEvent/InGame/IdleEventTop", "icon_drivepoint");

    // Mini-games

    public static Sprite? LoadMiniGameBanner(string name) => LoadForScene("Sprite/OutGame/Banner/MiniGame/" + name);
    public static Sprite? LoadMergeGameSprite(string name) => LoadForScene("Sprite/MiniGame/MergeGame/" + name);
    /// <summary>
    /// Sizes are padded and the nut skins below are not: size 3 is PieceSize03, but skin 3 is
    /// NutPiece3.
    /// </summary>
    public static Template? LoadMergePieceView(int size) => LoadTemplateForScene($"Prefab/MiniMerge/MergeGame/InGame/PieceSize{size:D2}");
    public static Template? LoadNutsPieceView() => LoadTemplateForScene("Prefab/Nuts/PieceRoot");
    public static Template? LoadNutsPieceContainerView() => LoadTemplateForScene("Prefab/Nuts/BoltNutContainerFlexible");
    public static Template? LoadNutsPieceSkinView(int skin) => LoadTemplateForScene($"Prefab/Nuts/Pieces/NutPiece{skin}");
    public static Sprite? LoadNutsSprite(string name) => LoadFromSheet("Sprite/MiniGame/Nuts/Nuts", name);
    /// <summary>
    /// Nuts counts stages and so gets its own label. Any other type, including one added later,
    /// gets the score label.
    /// </summary>
    public static Sprite? LoadMiniGameScoreLabel(MiniGameType game) => game == MiniGameType.Nuts
        ? LoadFromSheet("Sprite/MiniGame/Nuts/Nuts", "img_text_stage") : LoadFromSheet("Sprite/MiniGame/MargeGame/MargeGame", "img_text_score");
}
