using Shared.Audio;
using Shared.Utility;
using Shared.Utility.Resource.Provider;

namespace Shared.Tests.Audio;

public sealed class AudioMixerOperatorTests : ToolkitTest, IResourceProvider
{
    const string Music = "Audio/BGM/theme", Other = "Audio/BGM/other", Click = "Audio/SE/click";

    readonly Mixer _mixer = Mixer.Parse("BGM\nSE\n  SE_1\n  SE_2\nVOICE");
    readonly List<string> _bound = [];
    readonly AudioMixerOperator _audio;

    public AudioMixerOperatorTests()
    {
        Locator.Instance.Register<IResourceProvider>(this);
        _audio = AudioMixerOperator.Instance;
        Setup();
    }

    void Setup() => _audio.Setup("mixer", new DebugLogAudioMixerOperatorView(), [new("SE", ["SE_1", "SE_2"])]);

    [Fact]
    public void Effects_take_turns_on_their_groups_and_music_that_already_plays_goes_on()
    {
        Assert.Equal(["SE_1", "SE_2", "SE_1"], (string[])[Effect(Click), Effect(Music), Effect(Other)]);
        Assert.Equal("BGM", _audio.Play("BGM", Music, true, false));
        Assert.Equal("", _audio.Play("BGM", Music, true, false));
        Assert.True(_audio.IsPlayingClipOnGroup("BGM", "any/where/theme"));
        Assert.Equal("BGM", _audio.Play("BGM", Other, true, true));
        Assert.Equal(Other, _audio.FetchLastPlayAudioClipPath("BGM"));
        Assert.Equal([$"{Other} {Engine.Scenes.Active.Name}"], _bound);
        Assert.Equal("", _audio.Play("BGM", "Audio/BGM/missing", true, false));
        Assert.Equal("", _audio.Play("nobody", Music, true, false));
        _audio.StopAllGroup();
        Assert.False(_audio.IsPlaying("BGM"));

        string Effect(string path) => _audio.Play("SE", path, false, false);
    }

    [Fact]
    public void A_looping_effect_is_not_replaced_by_the_next_ones()
    {
        var group = _audio.Play("SE", Other, true, false);
        for (var i = 0; i < 3; i++) _audio.PlayOneShot("SE", Click, false);
        Assert.True(_audio.IsPlayingClipOnGroup(group, Other));
        _audio.Stop(group);
        Assert.True(_audio.IsPlayingClipOnGroup("SE_2", Click));
    }

    [Fact]
    public void A_one_shot_reports_its_end_or_its_failure()
    {
        var said = new List<string>();
        Listen(_audio.PlayOneShot("SE", Click, false));
        Loop.RunFor(.45f);
        Assert.Empty(said);
        Assert.True(_audio.IsPlaying("SE_1"));
        Loop.RunFor(.1f);
        Assert.Equal(["value", "end"], said);
        Listen(_audio.PlayOneShot("SE", "Audio/SE/missing", false));
        Listen(_audio.PlayOneShot("nobody", Click, false));
        Assert.Equal(["invalid request, fail load resource path -> Audio/SE/missing", "invalid request, group is unregistered group -> nobody"], said[2..]);
        Assert.Contains("invalid access, unregister group. requestGroup-> nobody", Lines(LogKind.Error));

        void Listen(Observable<Unit> stream) => stream.Subscribe(_ => said.Add("value"), end => said.Add(end.Exception?.Message ?? "end"));
    }

    [Fact]
    public void A_fade_runs_in_game_time_ends_exactly_and_is_shared_by_repeated_calls()
    {
        var ended = 0;
        var fade = _audio.Fade("BGM", 1, 0, .7f);
        Assert.Equal(0, _audio.FetchVolume("BGM"));
        Assert.Same(fade, _audio.Fade("BGM", 5, 1, 0));
        fade.Subscribe(_ => ended++);
        Time.Scale = 0;
        Loop.RunFor(2);
        Assert.Equal(0, ended);
        Time.Scale = 1;
        Loop.RunFor(.5f);
        Assert.InRange(_audio.FetchVolume("BGM"), .3f, .4f);
        Exception? refused = null;
        _audio.Fade("VOICE", 1, 0, 1).Subscribe(_ => { }, end => refused = end.Exception);
        Assert.Equal("invalid request, already fading group > VOICE", refused?.Message);
        Loop.RunFor(.6f);
        Assert.Equal(.7f, _audio.FetchVolume("BGM"));
        fade.Subscribe(_ => ended++);
        Assert.Equal(2, ended);

        _audio.Fade("BGM", 1, 1, 0);
        _audio.CancelFade();
        Loop.RunFor(2);
        Assert.Equal(1, _audio.FetchVolume("BGM"));
        _audio.Fade("BGM", 0, 1, .2f);
        Assert.Equal(.2f, _audio.FetchVolume("BGM"));
    }

    [Fact]
    public void After_a_cross_fade_the_old_music_is_silent()
    {
        var ended = false;
        _audio.CrossFade("BGM", "VOICE", .5f, 1, 0, 0, 1).Subscribe(_ => ended = true);
        _audio.Fade("SE_1", 5, 0, 1);
        Loop.RunFor(.6f);
        Assert.True(ended);
        Assert.Equal((0, 1), (_audio.FetchVolume("BGM"), _audio.FetchVolume("VOICE")));
    }

    [Theory]
    [InlineData(0, -80, .0001f)]
    [InlineData(.5f, -6.0206f, .5f)]
    [InlineData(3, 0, 1)]
    public void Volumes_are_converted_to_the_decibels_of_the_mixer(float level, float decibels, float read)
    {
        _audio.ChangeMixerVolume("BGM", level);
        Assert.Equal(decibels, _mixer.GetVolume("BGM"), 3);
        Assert.Equal(read, _audio.GetMixerVolume("BGM"), 5);
        Assert.Equal(.0001f, _audio.GetMixerVolume("nobody"), 5);
    }

    [Fact]
    public void A_second_setup_stops_the_sounds_of_the_first()
    {
        _audio.Play("BGM", Music, true, false);
        var heard = new float[200];
        Speaker.Read(heard);
        Assert.NotEqual(0, heard[^1]);
        Setup();
        for (var i = 0; i < 10; i++) Speaker.Read(heard);
        Assert.All(heard, sample => Assert.Equal(0, sample));
    }

    T? IResourceProvider.Load<T>(string path) where T : class => ((IResourceProvider)this).LoadOnScene<T>(path, null);

    T? IResourceProvider.LoadOnScene<T>(string path, string? bindSceneName) where T : class
    {
        if (bindSceneName is not null) _bound.Add($"{path} {bindSceneName}");
        object? asset = path == "mixer" ? _mixer
            : path is Music or Other or Click ? new Sound(path[(path.LastIndexOf('/') + 1)..], [.. Enumerable.Repeat((short)9000, 48_000)])
            : null;
        return asset as T;
    }

    Task<T?> IResourceProvider.LoadAsync<T>(string path) where T : class => throw new NotSupportedException();
    Task<T?> IResourceProvider.LoadOnSceneAsync<T>(string path, string? bindSceneName) where T : class => throw new NotSupportedException();
    T[] IResourceProvider.LoadAll<T>(string path) => throw new NotSupportedException();
    T[] IResourceProvider.LoadAllOnScene<T>(string path, string? bindSceneName) => throw new NotSupportedException();
    void IResourceProvider.LoadBundledScene(string name) => throw new NotSupportedException();
    void IResourceProvider.LoadBundledSceneOnScene(string name, string? bindSceneName) => throw new NotSupportedException();
    void IResourceProvider.UnLoadResource(string path) => throw new NotSupportedException();
    void IResourceProvider.UnLoadAllResource() => throw new NotSupportedException();
}
