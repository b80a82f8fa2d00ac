using Packer;

namespace Bench;

/// <summary>Renders the map's music from its recipe. This is how long the map is silent on a player's first visit.</summary>
public sealed class MusicTrack : ICase
{
    public string Name => "music from its recipe";
    public double Budget => 800;

    public Task<double> MeasureAsync()
    {
        if (Assets.Sources.Count == 0) PackedContent.Open();
        var recipe = Assets.Load<Sound>("Audio/BGM/bgm_map")!.Recipe!;
        return Median.OfAsync(8, () => recipe.Render());
    }
}
