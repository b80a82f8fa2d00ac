using Ostra.OutGame.Hideout;
using Ostra.Stores;

namespace Ostra.Debugging;

/// <summary>The hideout's debug page. This part: settings of the room and its camera, and buttons for what takes long to get by playing.</summary>
public sealed partial class HideOutDebugOptions : OstraDebugOptions
{
    public static HideOutDebugOptions Instance { get; } = new();

    HideOutDebugOptions() { }

    public override IReadOnlyList<string> EnableSceneNames => [SceneNames.Hideout];

    // Changes to these take effect at once.
    public float Theta { get; set; } = 32.005f;
    public float Width { get; set; } = 2;
    public float Height { get; set; } = 1;
    public int XSize { get; set; } = 40;
    public int YSize { get; set; } = 29;
    public float BackGroundHigh { get; set; } = 14.6f;
    public float MoveSpeed { get; set; } = 3.5f;
    public float CameraFlickSpeed { get; set; } = .1f;
    public float PitchSpeed { get; set; } = .045f;
    public float MinPitch { get; set; } = 5;
    public float MaxPitch { get; set; } = 21.8f;

    // The debug panel lists these, but no code uses them.
    public float OutlineLen { get; set; } = 1.05f;
    public int FooterMarginCellCount { get; set; } = 15;
    public float LayOutElementMoveSpeed { get; set; } = .2f;

    /// <summary>
    /// The error code of the step in the hideout, a raid or a marathon that fails from now
    /// on, so that developers see what players would; 0 for none. See <see cref="ExceptionSimulation"/>.
    /// </summary>
    public int DebugSimulationErrorCode
    {
        get => ExceptionSimulation.Instance.SelectedCode;
        set => ExceptionSimulation.Instance.SelectedCode = value;
    }

    internal RoomSettings Room => new(
        Theta: Theta, Width: MathF.Max(.1f, Width), Height: MathF.Max(.1f, Height), XSize: Math.Max(1, XSize), YSize: Math.Max(1, YSize),
        BackGroundHigh: BackGroundHigh, MoveSpeed: MoveSpeed, CameraFlickSpeed: CameraFlickSpeed, PitchSpeed: PitchSpeed,
        MinPitch: MinPitch, MaxPitch: MathF.Max(MinPitch, MaxPitch));

    static UserDataStore Player => DataContainers.Instance.PlayerData;
    static HideoutMasterContainer Rows => DataContainers.Instance.Hideout;
    static RecordStore Store => RecordStore.Instance;

    static void ShowRoom() => HideoutSceneStarter.Instance?.Rebuild();

    public void ReleaseAllFurniture()
    {
        HideoutAPI.GrantFurnitureMany(Rows.LayoutableFurnitureList.OrEmpty().Select(row => (row.FurnitureUniqId, 3)));
        ShowRoom();
    }

    public void ReleaseAllBackground()
    {
        foreach (var row in Rows.LayoutableBackgroundList.OrEmpty()) HideoutAPI.GrantBackground(row.BackgroundUniqId);
        ShowRoom();
    }

    /// <summary>Makes the couriers' next present for the player due now.</summary>
    public void PublishCharacterPresent()
    {
        HideoutPresentAPI.SetNextPublishTime(new(TimeUtility.Now));
        ShowRoom();
    }

    /// <summary>Saves a room as it was when there was only one hideout. It is migrated when the hideout opens again.</summary>
    public void MigrateReset() => Store.InTransaction(() =>
    {
        Store.Save(new PlayerHideoutLayoutedCharacterRecord
        {
            Id = 1, ResourceId = 1, LayoutId = "1_1", ParentLayoutId = "", AnchorIndexX = 16, AnchorIndexY = 21, PoseState = "Empty",
        });
        Store.Save(new PlayerHideoutLayoutedFurnitureRecord
        {
            Id = 1, ResourceId = 1, LayoutId = "2_1_test", AnchorIndexX = 16, AnchorIndexY = 15,
        });
        Store.Change(Player.PlayerHideoutLayoutedBackground, row => row.ResourceId = 2);
        HideoutLocateApi.SetMigrated(false);
    });

    /// <summary>Unlocks the next hideout.</summary>
    public void SkipUnLockLocation() => HideoutLocationService.ReleaseNextLocation();

    public void UnLockAllLocation()
    {
        for (var location = 1; location <= Store.Table<PlayerHideoutLayoutedBackgroundInLocationRecord>().DivisionCount; location++)
            HideoutLocateApi.ReleaseLocation(location);
    }

    /// <summary>Logs what stands on each cell, on the floor and on seats.</summary>
    public void DumpCellGroups()
    {
        foreach (var group in IHideoutSceneContext.Current.GroupNodes.Keys.Select(HideoutServices.Store.FindCellGroup).OfType<CellGroup>())
            LayoutModel.DumpCellGroup(group);
    }
}
