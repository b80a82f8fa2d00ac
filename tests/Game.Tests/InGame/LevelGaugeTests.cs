using Ostra.InGame.View;
using Ostra.Tests;

namespace Ostra.InGame;

public sealed class LevelGaugeTests : ContentTest
{
    [Theory]
    [InlineData(20, 60, new[] { 0, 100 }, 0, "Lv.5", "40", .6f)]
    [InlineData(50, 450, new[] { 0, 100, 300, 600 }, 2, "Lv.7", "150", .5f)]
    [InlineData(50, 100, new[] { 0, 100, 300 }, 1, "Lv.6", "200", 0)]           // exactly a new level
    [InlineData(50, 50, new[] { 0, 100 }, 0, "Lv.5", "50", .5f)]
    [InlineData(50, 650, new[] { 0, 100, 300, 600, 1000 }, 3, "Lv.8", null, 1)]  // the last one there is
    public void A_gauge_fills_level_after_level_and_a_skip_changes_nothing_but_the_time(
        int start, int end, int[] steps, int levelUps, string level, string? remaining, float fill)
    {
        foreach (var isSkipped in new[] { false, true })
        {
            var eye = Node.Create("eye").Add<Camera>();
            var canvas = Node.Create("canvas").Add<Canvas>();
            canvas.Camera = eye;
            var gauge = Assets.Load<Template>("shared/result-level")!.Create<LevelGaugeView>(canvas.Node);
            var heard = 0;
            gauge.OnLevelUp.Subscribe(_ => heard++);
            gauge.Setup(5, start, end, 8, steps);
            Loop.RunFor(1);
            Assert.Equal(0, heard);

            if (isSkipped) gauge.Skip();
            else gauge.ShowGaugeAnimation();
            Loop.RunFor(isSkipped ? .1f : 3);
            Assert.Equal((levelUps, level), (heard, TextOf(level)));
            if (remaining is not null) Assert.Equal(remaining, TextOf(remaining));
            Assert.Equal(fill, gauge.Node.All<Image>().Single(image => image.Mode == ImageMode.Filled).Fill, .01f);
            canvas.Node.Destroy();
            Loop.RunFor(.1f);

            string? TextOf(string value) => gauge.Node.All<Text>().FirstOrDefault(text => text.Value == value)?.Value;
        }
    }
}
