/*
 * Exercises small helpers one by one: the weighted draw, in-order JSON reading, picture files, the
 * ring buffer and deployment settings. The tests share no state of their own, but the picture test
 * writes files and the settings test sets an environment variable of the whole process. Async
 * calls go through Loop.Run, which hands back their result.
 */
using System.Text;
using System.Text.Json;
using Shared.ScreenShot;
using Shared.Utility;

namespace Shared.Tests.Utility;

public sealed class UtilityTests : ToolkitTest
{
    [Fact]
    public void Entries_are_drawn_in_proportion_to_their_weight()
    {
        WeightedEntry<string>[] pool = [new("never", 0, 0), new("often", 1, 60), new("seldom", 2, 10), new("sometimes", 3, 30)];
        var drawn = WeightedLottery<WeightedEntry<string>>.DrawMany(100_000, pool, new Dice(7)).CountBy(e => e!.Value).ToDictionary();
        Assert.DoesNotContain("never", drawn.Keys);
        // The weights add up to 100, so 100,000 draws should give 60 × 1,000 of these. The
        // tolerance of 800 is about five standard deviations (some 155 each).
        Assert.Equal(60_000, drawn["often"], 800d);
        Assert.Equal(30_000, drawn["sometimes"], 800d);
        Assert.Equal(10_000, drawn["seldom"], 500d);
        Assert.Null(WeightedLottery<WeightedEntry<string>>.DrawOne([]));
    }

    [Fact]
    public void Json_properties_are_read_in_order_and_an_unexpected_name_gives_the_default()
    {
        var reader = new Utf8JsonReader(Encoding.UTF8.GetBytes("""{"a":1,"name":null,"ids":[1,2,3],"b":true}"""));
        // Steps onto the opening brace. The reads that follow share this reader by reference, so
        // each goes on where the last one stopped and their order must be that of the text.
        reader.Read();
        Assert.Equal(1, JsonProperties.ReadProperty("a", ref reader, 7));
        // A null in the text counts as a value, so the default "x" is not used.
        Assert.Null(JsonProperties.ReadProperty("name", ref reader, "x"));
        Assert.Equal([1, 2, 3], JsonProperties.ReadArrayProperty<int>("ids", ref reader)!);
        // The next name is b, not c, so the default 7 comes back and a warning records both names.
        Assert.Equal(7, JsonProperties.ReadProperty("c", ref reader, 7));
        Assert.Contains("invalid name state propertyName:c / value:b / hasPropertyName:True / matchName:False", Lines(LogKind.Warning));
    }

    [Fact]
    public void A_saved_picture_can_be_loaded_and_a_truncated_file_gives_null()
    {
        var token = TestContext.Current.CancellationToken;
        var pixels = Enumerable.Range(0, 4 * 3 * 4).Select(i => (byte)(i % 4 == 0 ? 255 : i * 5)).ToArray();
        Loop.Run(LocalTexture.Save(Texture.From(4, 3, pixels), "shot/room", token));
        var back = Loop.Run(LocalTexture.Load("shot/room", token))!;
        Assert.Equal((4, 3), (back.Width, back.Height));
        Assert.Equal(pixels, back.Pixels);
        // Keeps just the first 9 bytes, too few for the 48 bytes of pixels.
        File.WriteAllBytes(Files.Path("shot/cut"), File.ReadAllBytes(Files.Path("shot/room"))[..9]);
        Assert.Null(Loop.Run(LocalTexture.Load("shot/cut", token)));
        Assert.Null(Loop.Run(LocalTexture.Load("shot/nothing", token)));
    }

    [Fact]
    public void A_ring_buffer_lists_the_newest_entry_first_and_then_from_the_oldest()
    {
        var ring = new RingBuffer<string>(3) { "a", "b" };
        // The free third slot is listed as null: the walk starts at b, goes on to the empty slot
        // and wraps round to a.
        Assert.Equal(["b", null, "a"], ring);
        ring.Add("c");
        ring.Add("d");
        Assert.Equal(["d", "b", "c"], ring);
    }

    [Fact]
    public void An_obfuscated_setting_is_read_like_any_other()
    {
        const string key = "a key of ünusual length, such as databases have";
        var hidden = Deployment.Hide(key);
        Assert.DoesNotContain("key", hidden);
        // The setting "hidden.test" is looked up under this name: with a prefix, in capitals and
        // with an underscore for the dot.
        Environment.SetEnvironmentVariable("FERNQUILL_HIDDEN_TEST", hidden);
        Assert.Equal(key, Deployment.Get("hidden.test"));
        Assert.StartsWith("x'", Deployment.Get("database.key"));
    }
}
