namespace Engine.Tests.View;

public sealed class VideoTests : TemplateTest
{
    readonly List<string> _events = [];

    VideoPlayer Player()
    {
        File("Movie/wave", """
            <Film frame="100 100">
              <Clip name="Film" of="area" alpha="0 0, 1 1"/>
              <Image name="area" color="#ff0000" size="fill"/>
            </Film>
            """);
        var player = Node.Create("player").Add<VideoPlayer>();
        player.Prepared.Subscribe(_ => _events.Add("prepared"));
        player.Started.Subscribe(_ => _events.Add("started"));
        player.RoundEnded.Subscribe(_ => _events.Add("ended"));
        return player;
    }

    [Fact]
    public void A_video_is_played_into_its_texture_and_keeps_its_last_frame()
    {
        var player = Player();
        player.Play();
        Loop.RunFor(.1f);
        Assert.Empty(_events);

        player.Clip = Assets.Load<VideoClip>("Movie/wave");
        player.Prepare();
        Assert.Empty(_events);
        Loop.RunFor(.5f);
        Assert.Equal(["prepared"], _events);
        Assert.Equal(0, player.Time);
        Assert.Equal(0, Seen(player)[0]);

        player.Play();
        Loop.RunFor(.5f);
        Assert.Equal(["prepared", "started"], _events);
        Assert.InRange(Seen(player)[0], 110, 145);
        player.Pause();
        Loop.RunFor(1);
        Assert.InRange(player.Time, .4f, .55f);
        player.Play();
        Loop.RunFor(.7f);
        Assert.Equal(["prepared", "started", "started", "ended"], _events);
        Assert.False(player.IsPlaying);
        Assert.Equal([255, 255, 0, 0], Seen(player));
    }

    [Fact]
    public void A_looped_video_reports_each_round_and_another_clip_ends_it()
    {
        var player = Player();
        player.Clip = Assets.Load<VideoClip>("Movie/wave");
        player.Loop = true;
        player.Play();
        Loop.RunFor(2.5f);
        Assert.Equal(2, _events.Count(e => e == "ended"));
        player.Clip = null;
        Assert.False(player.IsPlaying);
        Assert.Null(player.Texture);
    }

    [Fact]
    public void The_images_of_a_prepared_video_are_painted_before_it_starts()
    {
        Display.Resize(640, 1136);
        var player = Player();
        File("Movie/words", """<Film><Clip name="Film" length="1"/><Text value="Hello"/></Film>""");
        player.Clip = Assets.Load<VideoClip>("Movie/words");
        player.Prepare();
        Loop.RunFor(.5f);
        Assert.NotEqual(0, Display.Painter.CachedImageCount);
    }

    static byte[] Seen(VideoPlayer player)
    {
        // The texture is painted only while something shows it.
        var canvas = Node.Create("canvas").Add<Canvas>();
        canvas.Camera = Node.Create("eye").Add<Camera>();
        Node.Create("screen", canvas.Node).Add<RawImage>().Texture = player.Texture;
        Display.Render(64, 64).Dispose();
        return player.Texture!.Pixels[..4];
    }
}
