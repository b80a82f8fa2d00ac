namespace Engine;

/// <summary>Finds what lies under a point, by reading the display list from front to back, upper cameras first.</summary>
static class Hits
{
    /// <param name="onlyTop">Whether the topmost hit is enough.</param>
    public static void Find(DisplayList list, Vector2 screen, List<Hit> hits, bool onlyTop = false)
    {
        hits.Clear();
        var items = list.Items;
        var sorted = list.Sorted;
        for (var c = list.Cameras.Count - 1; c >= 0 && !(onlyTop && hits.Count > 0); c--)
        {
            var camera = list.Cameras[c];
            if (camera.Target is not null || camera.IsGone) continue;
            var ray = camera.Ray(screen);
            var firstOutsideCanvas = hits.Count;
            for (var i = sorted.Length - 1; i >= 0; i--)
            {
                ref readonly var item = ref items[sorted[i]];
                if ((item.Role & DrawRole.Tap) == 0 || !DisplayList.Sees(camera, item)) continue;
                var node = item.Component.Node;
                // Components may have been destroyed since the list was built.
                if (item.Component.IsGone || !Intersects(node, ray, out var local, out var world)) continue;
                var target = (ITapTarget)item.Component;
                if (!target.IsHit(local, ray) || !node.IsActive || !IsInside(list, item.Clip, ray)) continue;
                // A control that has faded out can no longer be tapped. An invisible image outside
                // of a control still blocks taps: screens use that to keep players waiting.
                if (item.Alpha <= 0 && node.Above<Control>() is not null) continue;
                if (item.IsInCanvas) firstOutsideCanvas = hits.Count + 1;
                hits.Add(new(node, target, camera, world));
                // Items in a canvas come in their final order, so nothing that follows can lie in front.
                if (item.IsInCanvas && onlyTop) return;
                // Sort consecutive hits outside of canvases by distance, the nearest first. At the same distance, they stay in drawing order.
                for (var j = hits.Count - 1; j > firstOutsideCanvas && Depth(hits[j], camera) < Depth(hits[j - 1], camera) - 1e-5f; j--)
                    (hits[j], hits[j - 1]) = (hits[j - 1], hits[j]);
            }
        }
    }

    static float Depth(in Hit hit, Camera camera) => Vector3.Dot(hit.World - camera.Place.Position, camera.Ray(default).Direction);

    static bool Intersects(Node node, in Ray ray, out Vector2 local, out Vector3 world)
    {
        local = default;
        world = default;
        var place = node.Place.World;
        // The usual case: the node faces the camera, so a 2D matrix is enough.
        if (ray.Direction == Vector3.UnitZ && place is { M13: 0, M23: 0, M33: not 0 })
        {
            var at = new Vector2(ray.Origin.X, ray.Origin.Y);
            if (!Matrix3x2.Invert(new(place.M11, place.M12, place.M21, place.M22, place.M41, place.M42), out var flat)) return false;
            local = Vector2.Transform(at, flat);
            world = new(at, place.M43);
            return true;
        }
        if (!Matrix4x4.Invert(place, out var toLocal)) return false;
        var from = Vector3.Transform(ray.Origin, toLocal);
        var direction = Vector3.TransformNormal(ray.Direction, toLocal);
        if (MathF.Abs(direction.Z) < 1e-9f) return false;
        var met = from - direction * (from.Z / direction.Z);
        local = new(met.X, met.Y);
        world = node.Place.ToWorld(met with { Z = 0 });
        return true;
    }

    static bool IsInside(DisplayList list, int clip, in Ray ray)
    {
        var clips = list.Clips;
        for (; clip >= 0; clip = clips[clip].Parent)
        {
            if (!Matrix3x2.Invert(clips[clip].World, out var toLocal)) return false;
            var point = Vector2.Transform(new(ray.Origin.X, ray.Origin.Y), toLocal);
            if (Vector2.Clamp(point, clips[clip].Min, clips[clip].Max) != point) return false;
        }
        return true;
    }
}
