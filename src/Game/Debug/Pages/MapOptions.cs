namespace Ostra.Debugging;

/// <summary>Edits the visible map: moves its spots, draws the roads between them, and saves all of it in the format that the game reads.</summary>
public sealed class MapOptions : OstraDebugOptions
{
    public override IReadOnlyList<string> EnableSceneNames =>
        [SceneNames.OutGameMap, SceneNames.OutGameTutorialMap, SceneNames.MarathonEventMap];

    /// <summary>The index of the spot that all other entries are about.</summary>
    public int Spot { get; set { field = Math.Clamp(value, 0, Math.Max(0, (MapLayoutEditor.Current?.SpotCount ?? 1) - 1)); } }

    public float X { get => At.X; set => Move(At with { X = value }); }
    public float Y { get => At.Y; set => Move(At with { Y = value }); }

    /// <summary>Whether each tap on the map adds a step to the road from the spot to the next.</summary>
    public bool DrawRoad { get => MapLayoutEditor.Current?.DrawnRoad is not null; set => MapLayoutEditor.Current?.DrawnRoad = value ? Spot : null; }

    Vector3 At => MapLayoutEditor.Current?.SpotAt(Spot) ?? default;
    void Move(Vector3 to) => MapLayoutEditor.Current?.MoveSpot(Spot, to);

    public void ClearRoad() => MapLayoutEditor.Current?.ClearRoad(Spot);

    public void ExportLayout()
    {
        if (MapLayoutEditor.Current is not { } editor) return;
        var path = Files.Path(editor.Node.Name + ".json");
        File.WriteAllText(path, editor.Export());
        Log.Info($"written: {path}");
    }
}
