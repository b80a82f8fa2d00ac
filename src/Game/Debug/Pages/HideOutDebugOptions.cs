using Ostra.OutGame.Hideout;
using Ostra.Stores;

namespace Ostra.Debugging;

/// <summary>The hideout. This part: how room and camera feel, and what is tedious to get by playing.</summary>
public sealed partial class HideOutDebugOptions : OstraDebugOptions
{
    public static HideOutDebugOptions Instance { get; } = new();

    HideOutDebugOptions() { }

    public override IReadOnlyList<string> EnableSceneNames => [SceneNames.Hideout];

    // The room and its camera follow at once.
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

    // Nothing in the room depends on these.
    public float OutlineLen { get; set; } = 1.05f;
    public int FooterMarginCellCount { get; set; } = 15;
    public float LayOutElementMoveSpeed { get; set; } = .2f;

    /// <summary>The step of the hideout, the Big Job or the Town Run that fails from now on; 0 for none.</summary>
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

    /// <summary>A courier has one now.</summary>
    public void PublishCharacterPresent()
    {
        HideoutPresentAPI.SetNextPublishTime(new(TimeUtility.Now));
        ShowRoom();
    }

    /// <summary>The player has a room of the time when there was only one. It moves when the hideout opens again.</summary>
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

    /// <summary>The next hideout is open.</summary>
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
