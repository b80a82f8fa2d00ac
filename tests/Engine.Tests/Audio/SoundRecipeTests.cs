/*
 * Checks the path from the text of a recipe to samples. The first tests call Synth.Render or
 * Loudness.Set directly and measure pitch and level. The later ones load a Sound through Assets,
 * or build one from a SoundRecipe, and wait for Prepare, which renders it or takes it from
 * SoundCache. The sources of Assets and the cache's folder are static, so Dispose clears both.
 */
using System.Text;
using Engine.Synthesis;

namespace Engine.Tests.Audio;

public sealed class SoundRecipeTests : EngineTest
{
    /// <summary>
    /// The only instrument that the tests define themselves. Recipes that play a lute need it,
    /// while sine is known without it.
    /// </summary>
    const string Ensemble = "lute = string ring 1\n";

    public override void Dispose()
    {
        Assets.Reset();
        SoundCache.Folder = null;
        base.Dispose();
    }

    static short[] Render(string recipe, string take = "") =>
        Synth.Render(recipe, name => name == "ensemble" ? Ensemble : throw new FormatException(name), take);

    static double Level(IEnumerable<short> samples) => Math.Sqrt(samples.Average(s => (double)s * s));

    // How often the left side crosses zero upwards in a second.
    static double Pitch(short[] samples, double from, double until)
    {
        var start = (int)(from * 48_000);
        var end = (int)(until * 48_000);
        var count = 0;
        for (var i = start + 1; i < end; i++)
            if (samples[2 * i - 2] < 0 && samples[2 * i] >= 0) count++;
        // 440 Hz gives about 264 crossings in .6 s. One crossing more or less changes the result
        // by 1.7 Hz, which the tolerance of 3 allows.
        return count / (until - from);
    }

    /// <summary>
    /// "tune 12" raises by twelve semitones, which doubles 440 to 880. In the last row R is the
    /// root of the chord A minor, here the A of 220 Hz, and the dashes hold it.
    /// </summary>
    [Theory]
    [InlineData("0 sine a4 1", 440)]
    [InlineData("tune 12\n0 sine a4 1", 880)]
    [InlineData("0 sine 300 1", 300)]
    [InlineData("tempo 60\nchords | Am |\nsine | R - - - |", 220)]
    public void A_sound_recipe_plays_the_pitch_that_it_states(string recipe, double hertz) =>
        Assert.InRange(Pitch(Render(recipe), .2, .8), hertz - 3, hertz + 3);

    [Fact]
    public void Loudness_takes_and_loops_are_as_written()
    {
        var loud = Render("loud -18\n0 lute a3 1");
        var soft = Render("loud -28\n0 lute a3 1");
        // The loudness is in decibels: a difference of 10 is a ratio of about 3.16 between the
        // levels.
        Assert.Equal(10, 20 * Math.Log10(Level(loud) / Level(soft)), 1);

        // What stands before the first take belongs to both, so the voice is defined once. Each
        // take then says its own line.
        const string takes = "me = voice pitch 200\ntake short\nsay me ya\ntake long\nsay me ya ya ya ya";
        Assert.True(Render(takes, "long").Length > 2 * Render(takes, "short").Length);

        // Two bars of four beats at 120 take exactly 4 s, and the end runs into the start.
        var loop = Render("tempo 120\nloop\nlute | a3 - - - | e4 - - - |");
        Assert.Equal(4 * 2 * 48_000, loop.Length);
        // The first and the last left sample must lie close together, or the loop would click
        // where it starts over.
        Assert.True(Math.Abs(loop[0] - loop[^2]) < 1500);
    }

    [Fact]
    public void A_peak_in_a_quiet_sound_is_turned_down_instead_of_clipped()
    {
        var sound = new float[2 * 48_000];
        // i / 2 is a division of whole numbers, so both sides of a frame get the same value.
        for (var i = 0; i < sound.Length; i++) sound[i] = .05f * MathF.Sin(i / 2 * .1f);
        sound[48_000] = 1;
        Loudness.Set(sound, targetLoudness: -12, maxSample: .8f);
        Assert.InRange(sound.Max(), .5f, .8f);
        // The quiet part was at most .05 and has to become at least four times as loud. Turning
        // the whole sound down for the sake of its one peak would fail here.
        Assert.InRange(sound[..20_000].Max(), .2f, .8f);
    }

    [Theory]
    [InlineData("0 tuba a4", "tuba")]
    [InlineData("0 sine h4", "h4")]
    [InlineData("0 sine a4 1 loudness 3", "loudness")]
    [InlineData("", "Nothing to play")]
    public void A_mistake_in_a_recipe_is_named(string recipe, string said) =>
        Assert.Contains(said, Assert.Throws<FormatException>(() => Render(recipe)).Message);

    [Fact]
    public void A_sound_is_found_by_its_path_with_all_that_its_recipe_uses()
    {
        // Two recipes build on others: "high" uses "base" from its own folder and tunes it up. The
        // paths under Audio only point to a recipe, and "se_told" also states a length.
        Assets.AddSource(new TextAssetSource
        {
            ["sound/ensemble"] = Ensemble,
            ["sound/effects/base"] = "0 lute a3 .5",
            ["sound/effects/high"] = "use base\ntune 12",
            ["sound/effects/broken"] = "0 tuba a3",
            ["Audio/SE/se_high"] = "= sound/effects/high",
            ["Audio/SE/se_told"] = Encoding.UTF8.GetString(Sound.Write("sound/effects/high", "", 1.25f)),
            ["Audio/SE/se_broken"] = "= sound/effects/broken",
        });
        var sound = Assets.Load<Sound>("Audio/SE/se_high")!;
        Assert.Equal("se_high", sound.Name);
        Assert.InRange(sound.Length, .4f, 1);
        // a3 is 220 Hz, and twelve semitones up make 440.
        Assert.InRange(Pitch(Loop.Run(sound.Prepare()), .1, .4), 435, 445);
        // The same recipe gives less than a second when it is measured, so 1.25 can only be the
        // length that was written down.
        Assert.Equal(1.25f, Assets.Load<Sound>("Audio/SE/se_told")!.Length);
        // A recipe with a mistake still gives a Sound, one of almost no length, and the mistake is
        // reported once.
        Assert.True(Assets.Load<Sound>("Audio/SE/se_broken")!.Length < .001f);
        Assert.Contains("tuba", Assert.Single(Errors));
    }

    [Fact]
    public void Long_sounds_are_cached_on_disk_and_a_truncated_file_is_rendered_again()
    {
        SoundCache.Folder = Path.Combine(Files.DataFolder, "sound");
        var recipe = new SoundRecipe("0 sine a4 11", "", new Dictionary<string, string> { ["ensemble"] = Ensemble });
        var first = Loop.Run(new Sound("long", recipe).Prepare());
        var file = Assert.Single(Directory.GetFiles(SoundCache.Folder));
        var bytes = File.ReadAllBytes(file);
        // Byte 1000 is the low byte of sample 500, as each sample takes two. Changing one bit
        // there shows whether the next Sound comes from the file or is rendered again.
        bytes[1000] ^= 64;
        File.WriteAllBytes(file, bytes);
        Assert.NotEqual(first[500], Loop.Run(new Sound("long", recipe).Prepare())[500]);
        File.WriteAllBytes(file, bytes[..5000]);
        Assert.Equal(first, Loop.Run(new Sound("long", recipe).Prepare()));
        // The file holds nothing but samples, so a wrong size gives a truncated one away. After
        // rendering it has its full size again.
        Assert.Equal(first.Length * 2, new FileInfo(file).Length);
    }

    [Fact]
    public void Cached_sounds_are_deleted_when_the_disk_is_nearly_full()
    {
        const long plenty = 1L << 40;
        var folder = SoundCache.Folder = Directory.CreateDirectory(Path.Combine(Files.DataFolder, "sound")).FullName;
        var old = Path.Combine(folder, "old.pcm");
        var young = Path.Combine(folder, "young.pcm");
        // The third file, with .half at its end, is deleted even when there is plenty of room.
        foreach (var file in new[] { old, young, old + ".half" }) File.WriteAllBytes(file, new byte[1000]);
        File.SetLastWriteTimeUtc(old, File.GetLastWriteTimeUtc(young).AddDays(-1));
        var free = SoundCache.FreeBytes;
        try
        {
            SoundCache.FreeBytes = _ => plenty;
            SoundCache.Tidy();
            Assert.Equal([old, young], Directory.GetFiles(folder).Order());
            // 500 bytes are lacking and the older file gives back 1000, so the younger one may
            // stay. FreeBytes gives the same answer each time here, so Tidy has to count what it
            // has freed.
            SoundCache.FreeBytes = _ => SoundCache.KeptFreeBytes - 500;
            SoundCache.Tidy();
            Assert.Equal([young], Directory.GetFiles(folder));
            // With no space at all the last old file goes too, and the new sound is rendered
            // without being stored.
            SoundCache.FreeBytes = _ => 0;
            Loop.Run(new Sound("long", new SoundRecipe("0 sine a4 11", "", new Dictionary<string, string> { ["ensemble"] = Ensemble })).Prepare());
            Assert.Empty(Directory.GetFiles(folder));
        }
        finally
        {
            // The function is static, so later tests would otherwise see a full disk.
            SoundCache.FreeBytes = free;
        }
    }
}
