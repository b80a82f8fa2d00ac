namespace Ostra.Nuts.InGame.SortPuzzle.View;

static class Bursts
{
    /// <summary>Particles that wait switched off for their moment.</summary>
    public static void PlayNow(this Particles particles)
    {
        particles.Node.Active = true;
        particles.Play();
    }
}
