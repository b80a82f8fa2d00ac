namespace Bench;

/// <summary>
/// Mixes ten milliseconds of twenty simultaneous sounds, as the sound device
/// requests them. If it took longer than that, the sound would crackle.
/// </summary>
public sealed class SoundMix : ICase
{
    public string Name => "mix of 20 sounds";
    public double Budget => 1;

    public Task<double> MeasureAsync()
    {
        var mixer = Mixer.Parse("Master\n  Effects");
        for (var i = 0; i < 20; i++)
        {
            short[] samples = [.. Enumerable.Range(0, 96_000).Select(at => (short)(at * (i + 7) % 3000))];
            new Channel(mixer.Find("Effects")) { Clip = new Sound($"{i}", samples), Loop = true }.Play();
        }
        var buffer = new float[2 * Speaker.Rate / 100];
        return Median.OfAsync(1_000, () => Speaker.Read(buffer));
    }
}
