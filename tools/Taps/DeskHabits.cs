using Ostra.UI;

namespace Ostra.Taps;

/// <summary>Does what only players at a desk do: two things at once, turning the wheel, minimising the window while dragging.</summary>
static class DeskHabits
{
    static readonly Key[] Keys = [Key.Enter, Key.Escape, Key.Tab, Key.Space, Key.Left, Key.Right];

    public static string DoOne(Random random, Action step)
    {
        var from = Anywhere(random);
        var to = Anywhere(random);
        switch (random.Next(9))
        {
            case 0:
                Turn(random, from, step);
                return $"wheel at {from}";
            case 1:
                Drag(from, to, step, () => Input.TurnWheel(from, random.Next(-3, 4)));
                return $"from {from} to {to} with the wheel";
            case 2:
                var key = Keys[random.Next(Keys.Length)];
                Drag(from, to, step, () => Input.PressKey(key));
                Input.ReleaseKey(key);
                return $"from {from} to {to} with {key}";
            case 3:
                var beyond = (from - new Vector2(320, 568)) * 4;
                Drag(from, beyond, step);
                return $"from {from} out of the window";
            case 4:
                Drag(from, to, step, () =>
                {
                    // Each return sends another request to the backend. If that happened all the time, none would ever be answered.
                    if (LoadingScreen.Instance.IsShowing) return;
                    App.Pause();
                    App.Resume();
                });
                return $"from {from} to {to}, minimised on the way";
            case 5:
                // The other hand is on the touchpad or the screen.
                Drag(from, to, step, () => { Input.PressAt(1, to); step(); Input.ReleaseAt(1, from); });
                return $"from {from} to {to} with a second finger at {to}";
            case 6:
                var held = Keys[random.Next(2)];
                for (var frame = 0; frame < 120; frame++)
                {
                    // A key that is held repeats itself like this.
                    if (frame % 2 == 0) Input.PressKey(held);
                    step();
                }
                Input.ReleaseKey(held);
                step();
                return $"{held} held";
            case 7:
                for (var tap = 0; tap < 6; tap++)
                {
                    Input.PressKey(held = Keys[random.Next(2)]);
                    step();
                    Input.ReleaseKey(held);
                    step();
                }
                return "Enter and Escape in turn";
            default:
                Input.Pinch(from, random.Next(2) == 0 ? 1.3f : .7f);
                Drag(from, to, step, () => Input.Pinch(to, 1.1f));
                return $"from {from} to {to} while pinching";
        }
    }

    static Vector2 Anywhere(Random random) => new(random.Next(640), random.Next(1136));

    /// <summary>Turns the wheel: a mouse does it in notches, a touchpad in many small steps.</summary>
    static void Turn(Random random, Vector2 at, Action step)
    {
        var notch = random.Next(2) == 0 ? 1 : .07f;
        if (random.Next(2) == 0) notch = -notch;
        for (var turns = 0; turns < 20; turns++)
        {
            Input.TurnWheel(at, notch, random.Next(4) == 0 ? notch : 0);
            step();
        }
    }

    public static void Drag(Vector2 from, Vector2 to, Action step, Action? meanwhile = null)
    {
        Input.PressAt(0, from);
        step();
        for (var part = 1; part <= 6; part++)
        {
            Input.MoveTo(0, Vector2.Lerp(from, to, part / 6f));
            step();
            if (part == 3) meanwhile?.Invoke();
        }
        Input.ReleaseAt(0, to);
        step();
    }
}
