/*
 * Ties the loop to the display and particles; without these bodies, calls to the partial methods
 * would silently vanish.
 */
namespace Engine;

public static partial class Loop
{
    static partial void Draw() => Display.Draw();
    static partial void StepParticles() => Particles.StepAll(Time.Delta);

    static partial void ResetDrawing()
    {
        Particles.Reset();
        Display.Reset();
    }
}
