using System.Text;
using Ostra.UI;

namespace Ostra.Tests;

public sealed class LevelViewTests : IDisposable, IAssetSource
{
    const string Xml = """
        <LevelView size="200">
          <Node field="_levelGaugeAnimation" add="ClipPlayer"><Clip name="Show" alpha="0 1"/><Clip name="Show_02" alpha="0 1"/></Node>
          <Text field="_currentLevelText _currentLevelAnimation _currentLevelAnimationEvent" value="1"
                add="ClipPlayer LevelGaugeAnimationEvent" clips="Prefab/Count"/>
          <Text field="_maxLevelText _maxLevelAnimation _maxLevelAnimationEvent" value="1"
                add="ClipPlayer LevelGaugeAnimationEvent" clips="Prefab/Count"/>
          <Text field="_limitBrakeCountText _limitBreakCountAnimation _limitBreakCountAnimationEvent" value="1"
                add="ClipPlayer LevelGaugeAnimationEvent" clips="Prefab/Count"/>
          <ExpView>
            <Image field="_expGauge"/>
            <Text field="_remainExpView" value="1"/>
            <Node field="_maxExpView"/><Node field="_remainPrefixExpView"/>
            <Node field="_effect" add="ClipPlayer"><Clip name="Show" alpha="0 1"/><Clip name="Show_02" alpha="0 1"/></Node>
          </ExpView>
        </LevelView>
        """;
    const string Count = """
        <Node add="ClipPlayer LevelGaugeAnimationEvent">
          <Clip name="Show" alpha="0 1" length="1" call=".5 PlayAnimation"/>
          <Clip name="Loop" alpha="0 1, 1 .5" loop="true"/>
        </Node>
        """;

    readonly Node _node;

    public LevelViewTests()
    {
        Log.ToConsole = false;
        TextTables.Language = Language.English;
        Loop.Reset();
        Assets.Reset();
        Assets.AddSource(this);
        ComponentRegistry.Register(typeof(LevelView).Assembly);
        _node = Assets.Load<Template>("Prefab/Level")!.Create(null);
        Assert.Empty(Log.Recent().Where(line => line.Kind == LogKind.Error));
    }

    public void Dispose()
    {
        Loop.Reset();
        Assets.Reset();
    }

    [Fact]
    public void A_number_changes_in_the_middle_of_its_clip_or_when_it_is_cut_short()
    {
        var view = _node.Get<LevelView>()!;
        view.Setup(10, 20, 0);
        var level = Shown("10");
        var breaks = Shown("+0");
        Assert.False(breaks.Node.Active);
        var counting = view.PlayShowCurrentLevel(10, 12, loops: true);
        var breaking = view.PlayShowLimitBreakCount(0, 1, loops: true);
        Loop.Step(.25f);
        Assert.Equal(("10", "+0", true), (level.Value, breaks.Value, breaks.Node.Active));
        view.StopAnimation();
        Loop.Step(.1f);
        Assert.Equal(("12", "+1"), (level.Value, breaks.Value));
        Assert.Equal((true, true), (counting.IsCompletedSuccessfully, breaking.IsCompletedSuccessfully));

        counting = view.PlayShowCurrentLevel(12, 13, loops: true);
        Loop.Step(.1f);
        Loop.Step(.6f);
        Assert.Equal("13", level.Value);
        Loop.Step(.6f);
        Loop.Step(.1f);
        Assert.True(counting.IsCompletedSuccessfully);
    }

    [Theory]
    [InlineData(150, 100, 300, false, .25f, "150")]
    [InlineData(300, 100, 300, false, 1, null)]
    [InlineData(5, 0, 99999, false, .00005f, "9,999")]
    public void The_gauge_fills_between_two_levels(int exp, int from, int to, bool isMax, float fill, string? missing)
    {
        var view = _node.All<ExpView>().Single();
        view.Setup(exp, from, to, isMax, 3);
        Assert.Equal(fill, view.Node.All<Image>().First().Fill, .0001f);
        var text = view.Node.All<Text>(inactive: true).Single();
        Assert.Equal(missing, text.Node.Active ? text.Value : null);
    }

    Text Shown(string value) => _node.All<Text>(inactive: true).First(text => text.Value == value);

    byte[]? IAssetSource.Read(string path) => path switch
    {
        "Prefab/Level" => Encoding.UTF8.GetBytes(Xml),
        "Prefab/Count" => Encoding.UTF8.GetBytes(Count),
        _ => null,
    };
    IEnumerable<string> IAssetSource.Below(string folder) => [];
}
