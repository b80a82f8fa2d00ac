using System.Reflection;
using Shared.Audio;

// Loaded assets are shared by the whole process.
[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace Packer.Tests;

public sealed class SoundCatalogueTests : IDisposable
{
    public SoundCatalogueTests()
    {
        Assets.Reset();
        PackedContent.Open();
    }

    public void Dispose() => Assets.Reset();

    [Fact]
    public void Everything_that_the_game_plays_has_a_sound_and_a_group()
    {
        var mixer = Assets.Load<Mixer>(SoundCatalogue.Mixer.InGame)!;
        Assert.Equal(Texts(typeof(SoundCatalogue.Group)).Order(), mixer.Groups.Select(group => group.Name).Order());
        Assert.Equal(["BGM", "SE", "VOICE"], mixer.Groups.Where(group => group.Parent?.Name == "Master").Select(group => group.Name));

        // Numbers and names are filled in later, folders are no sounds.
        var paths = Texts(typeof(SoundCatalogue)).Where(text => text.StartsWith("Audio/") && !text.Contains('{') && !text.EndsWith('/')).ToArray();
        Assert.True(paths.Length > 150);
        Assert.All(paths, path => Assert.True(Assets.Has(path), path));
    }

    [Theory]
    [InlineData(SoundCatalogue.Bgm.InGame, "Audio/BGM/bgm_battle2", 2)]
    [InlineData(SoundCatalogue.Se.Chain, "Audio/SE/se_chain10", 10)]
    [InlineData(SoundCatalogue.Voice.Combo, "Audio/Voice/Combo/ch_008_combo_11", 8, 11)]
    public void Numbered_sound_paths_match_their_files(string template, string path, params object[] numbers)
    {
        Assert.Equal(path, string.Format(template, numbers));
        Assert.True(Assets.Has(path));
    }

    static IEnumerable<string> Texts(Type type) =>
        type.GetFields(BindingFlags.Public | BindingFlags.Static).Select(field => (string)field.GetRawConstantValue()!)
            .Concat(type.GetNestedTypes().SelectMany(Texts));
}
