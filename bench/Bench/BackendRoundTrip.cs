using Kestrune;

namespace Bench;

/// <summary>One encrypted request through the whole client and the backend in this process.</summary>
public sealed class BackendRoundTrip : ICase
{
    public string Name => "backend round trip";
    public double Budget => 1;

    public async Task<double> MeasureAsync()
    {
        using var bench = new BackendBench();
        await bench.JoinAsync();
        return await Median.OfAsync(2_000, () => KestruneClient.FetchUserInformation(new(0)));
    }
}
