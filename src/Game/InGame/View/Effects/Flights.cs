namespace Ostra.InGame.View;

static class Flights
{
    /// <summary>Directions are rounded to so many degrees, so that effects can share their images.</summary>
    const float AngleStepDegrees = 5;

    /// <summary>
    /// Moves an effect from one world position to another, on the plane of the
    /// board. It points in the direction of its flight, and is destroyed on arrival.
    /// </summary>
    public static void FlyInWorld(this PieceEffectView effect, Vector3 from, Vector3 to, float secondsForUnit, Ease ease, Action? endAction)
    {
        var place = effect.Place;
        place.Position = new(from.X, from.Y, 0);
        place.LocalPosition = place.LocalPosition with { Z = 0 };
        place.LocalAngles = new(0, 0, MathF.Round(from.AngleTo(to) / AngleStepDegrees) * AngleStepDegrees);
        effect.Node.MoveWorld(to with { Z = 0 }, secondsForUnit * Vector2.Distance(from.Flat(), to.Flat())).Ease(ease).OnEnd(() =>
        {
            effect.Node.Destroy();
            endAction?.Invoke();
        });
    }
}
