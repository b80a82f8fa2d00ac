/*
 * Gives the data code one shared instance through which it reaches the loaded tables.
 * MasterDataUpdater picks a container from it for each category and dispatches the downloaded rows
 * into it, but only after the archives of an update have all proved readable. Until then a
 * container has just its initial state, so readers such as ResourceVersions allow for missing
 * lists.
 */
using Shared.Utility;

namespace Ostra.Data;

/// <summary>All data that the game reads at run time: the player's own, and a container for each master category (a few share one).</summary>
public sealed class DataContainers : Singleton<DataContainers>
{
    /// <summary>
    /// Not filled by the master download. Its PlayerVersion may be null; otherwise it records the
    /// master version after an update, and the asset version that was downloaded last.
    /// </summary>
    public UserDataStore PlayerData { get; set; } = new();
    /// <summary>
    /// The first row of its VersionInfoList is the master version held in memory. While there is
    /// none, an update tries the cache before it downloads.
    /// </summary>
    public VersionMasterContainer Version { get; set; } = new();
    public OutGameMasterContainer Outgame { get; set; } = new();
    public InGameMasterContainer Ingame { get; set; } = new();
    public GachaMasterContainer Gacha { get; set; } = new();
    public MapMasterContainer Map { get; set; } = new();
    public TrainingStageMasterContainer TrainingStage { get; set; } = new();
    public HideoutMasterContainer Hideout { get; } = new();
    public StoryMasterContainer Story { get; } = new();
    public MissionMasterContainer Mission { get; set; } = new();
    public TutorialMasterContainer Tutorial { get; } = new();
    public MarathonMasterContainer Marathon { get; } = new();
    public EventPassMasterContainer EventPass { get; } = new();
    public RaidMasterContainer Raid { get; } = new();
    public FastDeployMasterContainer FastDeploy { get; } = new();
    public IdleMasterContainer Idle { get; } = new();
    public GoldPassMasterContainer GoldPass { get; } = new();
    public ExchangeMasterContainer Exchange { get; } = new();
    public MapAmericaMasterContainer MapAmerica { get; } = new();
    public InGameAmericaMasterContainer IngameAmerica { get; } = new();
    public SkillDeckMasterContainer SkillDeck { get; } = new();
    public LotteryMasterContainer Lottery { get; } = new();
    public BankMasterContainer Bank { get; } = new();
    public MapHawaiiMasterContainer MapHawaii { get; } = new();
    public InGameHawaiiMasterContainer IngameHawaii { get; } = new();
    public LimitedEditionMasterContainer LimitedEdition { get; } = new();
    public ScratchMasterContainer Scratch { get; } = new();
    public MiniGameMasterContainer MiniGame { get; } = new();
    public GamePassMasterContainer GamePass { get; } = new();
    public OapMasterContainer Oap { get; } = new();
    public MapReMasterContainer MapRe { get; } = new();
    public InGameReMasterContainer IngameRe { get; } = new();
}
