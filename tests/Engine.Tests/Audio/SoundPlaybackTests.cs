/*
 * Checks channels, mixer groups and the mixing of sounds without a real audio device. A test
 * starts sounds on a Channel and pulls the mixed samples out of Speaker through Hear, or lets
 * Loop's time pass and asks whether the channel still plays. Samples are stereo pairs at 48,000
 * frames a second, so an even index is the left side and [^1] is the last right one.
 */
namespace Engine.Tests.Audio;

public sealed class SoundPlaybackTests : EngineTest
{
    /// <summary>
    /// The indentation makes the tree: Taps lies in Effects, and Effects and Music lie in Master.
    /// </summary>
    readonly Mixer _mixer = Mixer.Parse("""
        # all
        Master
          Music
          Effects
            Taps
        """);

    public override void Dispose()
    {
        Speaker.HasDevice = false;
        base.Dispose();
    }

    /// <summary>
    /// The level has to stay below 1, since 32,768 doesn't fit into a short. The default of 4800
    /// frames lasts a tenth of a second.
    /// </summary>
    static Sound Steady(float level, int frames = 4800) => new("steady", [.. Enumerable.Repeat((short)(level * 32768), 2 * frames)]);

    /// <summary>
    /// Reading moves the playing sounds on, so a second call hears what follows and not the same
    /// samples again.
    /// </summary>
    static float[] Hear(int frames)
    {
        var buffer = new float[2 * frames];
        Speaker.Read(buffer);
        return buffer;
    }

    Channel On(string group, Sound clip)
    {
        var channel = new Channel(_mixer.Find(group));
        channel.PlayOnce(clip);
        return channel;
    }

    [Fact]
    public void Without_an_audio_device_a_sound_still_ends_after_its_length()
    {
        var channel = new Channel { Clip = Steady(.5f), Loop = true };
        Assert.False(channel.IsPlaying);
        channel.Play();
        Loop.RunFor(1);
        Assert.True(channel.IsPlaying);
        // This half second replaces the endless loop: it still plays after .4 s and has ended
        // after .6 s.
        channel.PlayOnce(Steady(.5f, frames: 48_000 / 2));
        Loop.RunFor(.4f);
        Assert.True(channel.IsPlaying);
        Loop.RunFor(.2f);
        Assert.False(channel.IsPlaying);
        channel.Play();
        channel.Stop();
        Assert.False(channel.IsPlaying);
    }

    [Fact]
    public void Without_an_audio_device_no_sound_is_rendered_just_for_its_length()
    {
        // Rendering this recipe would report an error, as no instrument is called tuba. No error
        // means that only the length was asked for.
        for (var i = 0; i < 2; i++) new Channel().PlayOnce(new("track", new SoundRecipe("0 tuba a3", "", new Dictionary<string, string>())));
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_sound_is_scaled_by_the_volumes_of_its_channel_and_of_all_groups_above()
    {
        var channel = On("Taps", Steady(.5f));
        Assert.Equal(.5f, Hear(500)[0], 3);
        _mixer.SetVolume("Effects", -6.0206f);
        channel.Volume = .5f;
        // -6.0206 dB is a factor of .5, so .5 * .5 * .5 = .125. The last sample is compared, which
        // leaves a change of volume the length of the buffer to take effect.
        Assert.Equal(.125f, Hear(500)[^1], 3);
        _mixer.SetVolume("Master", MixerGroup.Silence);
        Assert.Equal(0, Hear(500)[^1], 5);
        Assert.Equal(-6.0206f, _mixer.GetVolume("Effects"));
        // A group that doesn't exist reads as silent.
        Assert.Equal(MixerGroup.Silence, _mixer.GetVolume("nobody"));
    }

    [Fact]
    public void The_same_sound_twice_in_one_frame_is_no_louder()
    {
        var sound = Steady(.3f);
        var first = On("Music", sound);
        On("Taps", sound);
        // This is another Sound object, so it adds its .3 although name and samples are the same.
        On("Taps", Steady(.3f));
        Assert.Equal(.6f, Hear(300)[^1], 3);
        // The second takes over when the first is cut.
        first.Stop();
        Hear(300);
        Assert.Equal(.6f, Hear(300)[^1], 3);
        // After .05 s the same sound counts as a new start and adds to the others: 3 * .3 = .9.
        Loop.Step(.05f);
        On("Music", sound);
        Assert.Equal(.9f, Hear(300)[^1], 3);
    }

    [Fact]
    public void A_sound_that_starts_in_several_frames_in_a_row_is_heard_once()
    {
        const int frame = 800;
        Speaker.HasDevice = true;
        // The samples fall steadily by 2, so a restart, a gap or a doubled sound would show as a
        // wrong value. One frame of 800 is a sixtieth of a second, the same as each step of the
        // loop.
        var fading = new Sound("fading", [.. Enumerable.Range(0, 2 * 4800).Select(i => (short)(20_000 - 2 * i))]);
        var channel = On("Taps", fading);
        var heard = Hear(frame).ToList();
        for (var i = 0; i < 2; i++)
        {
            Loop.Step(1 / 60f);
            channel.PlayOnce(fading);
            On("Music", fading);
            heard.AddRange(Hear(frame));
        }
        for (var i = 0; i < heard.Count; i++) Assert.Equal((20_000 - 2 * i) / 32768f, heard[i], 3);

        Loop.Step(1 / 60f);
        channel.PlayOnce(fading);
        // The running sound has come down to about .32 and a fresh start adds about .61. Their sum
        // passes the limit of about .82, which neither would reach alone.
        Assert.True(Hear(frame)[0] > heard[^1] + .5f);
    }

    [Fact]
    public void A_loop_has_no_gap_and_a_cut_does_not_click()
    {
        short[] ramp = [.. Enumerable.Range(0, 100).SelectMany(i => (short[])[(short)(i * 100), (short)(-i * 100)])];
        var channel = new Channel { Clip = new Sound("ramp", ramp), Loop = true };
        channel.Play();
        var heard = Hear(1000);
        // Ten rounds of the 100 frames have to join without a missing or repeated frame.
        for (var i = 0; i < 1000; i++) Assert.Equal(i % 100 * 100 / 32768f, heard[2 * i], 4);

        channel.Clip = Steady(.8f);
        channel.Play();
        Hear(480);
        channel.Stop();
        var end = Hear(480);
        Assert.True(end[0] > .7f);
        // Stop fades the sound out: the left side may change by less than .01 from frame to frame,
        // and after 480 frames it is silent.
        for (var i = 2; i < end.Length; i += 2) Assert.True(MathF.Abs(end[i] - end[i - 2]) < .01f);
        Assert.Equal(0, end[^1], 5);
    }

    [Fact]
    public void Many_loud_sounds_are_turned_down_instead_of_clipped()
    {
        // Each call makes its own Sound, since one sound started ten times in a frame would be no
        // louder. Together they would reach 9.
        for (var i = 0; i < 10; i++) On("Taps", Steady(.9f));
        var heard = Hear(4000);
        Assert.All(heard, sample => Assert.InRange(sample, .8f, 1));
    }
}
