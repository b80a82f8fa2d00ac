namespace Ostra.Debugging;

/// <summary>Edits the visible map: moves its spots, draws the roads between them, and saves all of it in the format that the game reads.</summary>
public sealed class MapOptions : OstraDebugOptions
{
    public override IReadOnlyList<string> EnableSceneNames =>
        [SceneNames.OutGameMap, SceneNames.OutGameTutorialMap, SceneNames.MarathonEventMap];

    /// <summary>The index of the spot that all other entries are about.</summary>
    public int Spot { get; set { field = Math.Clamp(value, 0, Math.Max(0, (MapDesk.Current?.SpotCount ?? 1) - 1)); } }

    public float X { get => At.X; set => Move(At with { X = value }); }
    public float Y { get => At.Y; set => Move(At with { Y = value }); }

    /// <summary>Whether each tap on the map adds a step to the road that leads to the spot.</summary>
    public bool DrawRoad { get => MapDesk.Current?.DrawnRoad is not null; set => MapDesk.Current?.DrawnRoad = value ? Spot : null; }

    Vector3 At => MapDesk.Current?.SpotAt(Spot) ?? default;
    void Move(Vector3 to) => MapDesk.Current?.MoveSpot(Spot, to);

    public void ClearRoad() => MapDesk.Current?.ClearRoad(Spot);

    public void ExportLayout()
    {
        if (MapDesk.Current is not { } desk) return;
        var path = Files.Path(desk.Node.Name + ".json");
        File.WriteAllText(path, desk.Export());
        Log.Info($"written: {path}");
    }
}
