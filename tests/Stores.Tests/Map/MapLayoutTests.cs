/*
 * Checks that a scene exported to JSON by MapLayout reads back as the same ground, effects and
 * roads. Each test builds nodes under one root, lets the static export methods write into a shared
 * document, and Read passes its text through a new layout. xUnit creates the class anew for each
 * test, so document and root start empty.
 */
using System.Numerics;
using System.Text.Json.Nodes;
using SkiaSharp;

namespace Ostra.Tests.Maps;

/// <summary>Tests the layouts that developers export from a scene.</summary>
public sealed class MapLayoutTests : IDisposable
{
    readonly JsonObject _document = [];
    readonly Node _root = Node.Create("root");

    public void Dispose() => Loop.Reset();

    MapLayout Read()
    {
        var layout = new MapLayout();
        layout.Read(_document.ToJsonString());
        return layout;
    }

    Node Child(Vector3 at)
    {
        var child = Node.Create("child", _root);
        child.Place.LocalPosition = at;
        return child;
    }

    [Fact]
    public void An_empty_scene_exports_an_empty_file()
    {
        // A picture without a sprite has nothing to show, so neither export may write an entry for
        // it.
        Child(default).Add<Picture>();
        MapLayout.ExportGround(_document, _root);
        MapLayout.ExportEffects(_document, _root);
        // ToArray takes a copy, so destroying children can't disturb the loop.
        foreach (var child in _root.Children.ToArray()) child.Destroy();
        MapLayout.ExportPositionSection(_document, "Node", _root);
        MapLayout.ExportRoadSection(_document, _root);
        Assert.Empty(_document);
    }

    [Fact]
    public void Exported_pictures_and_roads_are_read_back_unchanged()
    {
        using var recorder = new SKPictureRecorder();
        recorder.BeginRecording(new(0, 0, 640, 100));
        _root.Place.LocalPosition = new(1, 0, 0);
        var fog = Child(new(.5f, -2.25f, 0));
        fog.Place.LocalAngles = new(0, 0, 270);
        fog.Place.LocalScale = new(2, 1, 1);
        // An inactive node must be exported like an active one.
        fog.Active = false;
        var picture = fog.Add<Picture>();
        picture.Sprite = new("map/fog", new(640, 100), recorder.EndRecording());
        picture.SortLayer = "Default";
        picture.Order = 3;
        MapLayout.ExportGround(_document, _root);
        MapLayout.ExportEffects(_document, _root);

        var road = Child(default).Add<PointPosition>();
        road.AddPoint(new(9, 9, 9));
        road.ClearList();
        road.AddPoint(new(1, 2, 0));
        MapLayout.ExportRoadSection(_document, _root);

        var layout = Read();
        // The position includes the root's shift, 1 + 0.5 = 1.5, and the size is the sprite's
        // pixels divided by 100.
        Assert.Equal(new GroundEntry("fog", new(1.5f, -2.25f, 0), new(0, 0, 270), new(2, 1, 1), 6.4f, 1), Assert.Single(layout.Ground));
        Assert.Equal(new EffectEntry("fog", new(1.5f, -2.25f, 0), new(0, 0, 270), new(2, 1, 1), "Default", 3), Assert.Single(layout.Effects));
        // The fog is also a child of the root but has no points, so it gives the empty first road.
        // The point (9, 9, 9) was cleared before the export.
        Assert.Equal([[], [new Vector3(1, 2, 0)]], layout.Roads);
    }
}
