namespace Ostra.Nuts.InGame.SortPuzzle.View;

static class Bursts
{
    /// <summary>Plays particles whose node has been inactive until now.</summary>
    public static void PlayNow(this Particles particles)
    {
        particles.Node.Active = true;
        particles.Play();
    }
}
