/*
 * Gives read access to the player's data and the master data, one view for each group of tables.
 * Constructing the holder creates the views, and each receives its group object from
 * DataContainers once. New data therefore has to be put into the existing group objects: a view
 * doesn't notice when DataContainers gets a different one.
 */
using Shared.Utility;

namespace Ostra.Data;

/// <summary>The same data as in <see cref="DataContainers"/>, to read. It always shows the lists of the latest download.</summary>
public sealed class MasterDataHolder : Singleton<MasterDataHolder>
{
    /// <summary>
    /// Static because property initializers can't use instance members. The groups must already
    /// exist in DataContainers when the holder is first constructed.
    /// </summary>
    static DataContainers Rows => DataContainers.Instance;

    /// <summary>
    /// The player's own data; the views below it are for master data.
    /// </summary>
    public UserDataView UserData { get; } = new(Rows.PlayerData);
    public VersionMasterView VersionGroup { get; } = new(Rows.Version);
    public OutGameMasterView OutgameGroup { get; } = new(Rows.Outgame);
    public InGameMasterView IngameGroup { get; } = new(Rows.Ingame);
    public GachaMasterView GachaGroup { get; } = new(Rows.Gacha);
    public MapMasterView MapGroup { get; } = new(Rows.Map);
    public TrainingStageMasterView TrainingStageGroup { get; } = new(Rows.TrainingStage);
    public HideoutMasterView HideoutGroup { get; } = new(Rows.Hideout);
    public StoryMasterView StoryGroup { get; } = new(Rows.Story);
    public MissionMasterView MissionGroup { get; } = new(Rows.Mission);
    public TutorialMasterView TutorialGroup { get; } = new(Rows.Tutorial);
    public MarathonMasterView MarathonGroup { get; } = new(Rows.Marathon);
    public EventPassMasterView EventPassGroup { get; } = new(Rows.EventPass);
    public RaidMasterView RaidGroup { get; } = new(Rows.Raid);
    public FastDeployMasterView FastDeployGroup { get; } = new(Rows.FastDeploy);
    public IdleMasterView IdleGroup { get; } = new(Rows.Idle);
    public ExchangeMasterView ExchangeGroup { get; } = new(Rows.Exchange);
    public SkillDeckMasterView SkillDeckGroup { get; } = new(Rows.SkillDeck);
    public BankMasterView BankGroup { get; } = new(Rows.Bank);
    public LimitedEditionMasterView LimitedEditionGroup { get; } = new(Rows.LimitedEdition);
    public MiniGameMasterView MiniGameGroup { get; } = new(Rows.MiniGame);
    public GamePassMasterView GamePassGroup { get; } = new(Rows.GamePass);
}
