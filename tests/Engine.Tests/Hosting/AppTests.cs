/*
 * Checks the parts of the engine that talk to the player's system: addresses, pausing,
 * notifications and shared pictures. The test class is itself the host and writes each request
 * into a list, so the tests compare what the engine asked for, and in which order, without opening
 * anything. The host is static state of App, so it is set after the base constructor has reset the
 * engine and cleared before the base cleans up.
 */
namespace Engine.Tests.Hosting;

public sealed class AppTests : EngineTest, IHost
{
    readonly List<string> _asked = [];

    public AppTests() => App.Host = this;

    public override void Dispose()
    {
        App.Host = null;
        base.Dispose();
    }

    bool IHost.Open(string address)
    {
        _asked.Add(address);
        return true;
    }

    void IHost.CopyText(string text) => _asked.Add(text);
    /// <summary>
    /// The folder lies inside the test's temporary data folder, so saved pictures are deleted with
    /// it.
    /// </summary>
    string IHost.PictureFolder => Files.Path("of the player");

    bool IHost.CopyPicture(byte[] png)
    {
        _asked.Add($"{png.Length}");
        // Refusing the copy forces picture sharing to take its other way, saving and opening the
        // folder.
        return false;
    }

    void IHost.Notify(string title, string text) => _asked.Add($"{title}: {text}");

    [Theory]
    [InlineData("https://example.com/news?id=1", true)]
    [InlineData("mailto:help@example.com?subject=A%20question", true)]
    [InlineData("file:///etc/passwd", false)]
    [InlineData("steam://run/1", false)]
    [InlineData("/usr/bin/env", false)]
    [InlineData("", false)]
    public void Only_web_and_mail_addresses_are_opened(string address, bool opens)
    {
        Assert.Equal(opens, App.Open(address));
        // A refused address must not reach the host at all, so the list stays empty.
        Assert.Equal(opens ? [address] : [], _asked);
    }

    [Fact]
    public void A_pause_is_reported_once_and_settings_changed_then_are_saved()
    {
        App.Paused.Subscribe(_ => Settings.Set("pauses", Settings.GetInt("pauses") + 1));
        App.Pause();
        App.Pause();
        // The count of 1 shows that the second Pause was ignored. That it is already in the file
        // shows that settings are saved after the subscribers have run.
        Assert.Contains("\"pauses\":\"1\"", File.ReadAllText(Files.Path("settings.json")));
    }

    [Fact]
    public void Notifications_are_shown_while_the_game_is_paused_and_dropped_otherwise()
    {
        Notifications.Schedule(1, "Stamina", "old", 1, 60);
        // The same id replaces the earlier entry, so only the text "full" is shown.
        Notifications.Schedule(1, "Stamina", "full", 1, 60);
        Notifications.Schedule(2, "Event", "open", 1, 50);
        Notifications.Schedule(3, "Event", "cancelled", 1, 50);
        Notifications.Schedule(4, "Later", "much", 1, 5000);
        Notifications.Cancel(3);
        Notifications.ShowDue(DateTimeOffset.UtcNow);
        App.Pause();
        Notifications.ShowDue(DateTimeOffset.UtcNow.AddSeconds(100));
        // The order follows the due time, 50 before 60, and not the order of scheduling. The entry
        // at 5000 is not due yet.
        Assert.Equal(["Event: open", "Stamina: full"], _asked);
        App.Resume();
        // The last entry falls due while the game runs: it is not shown, but it is removed from
        // the schedule all the same.
        Notifications.ShowDue(DateTimeOffset.UtcNow.AddSeconds(9000));
        Assert.Equal(2, _asked.Count);
        Assert.Empty(Notifications.Scheduled);
    }

    [Fact]
    public void A_shared_picture_is_saved_and_its_folder_opened_if_it_cannot_be_copied()
    {
        Assert.False(Loop.Run(PictureExport.ShareAsync(Texture.From(1, 1, [255, 255, 0, 0]))));
        var file = Assert.Single(Directory.GetFiles(PictureExport.Folder));
        // The file is as long as the picture offered for copying, and the host is then asked to
        // open the folder.
        Assert.Equal([$"{new FileInfo(file).Length}", PictureExport.Folder], _asked);
    }

    [Fact]
    public void A_shared_picture_is_saved_whole_even_if_it_is_disposed_meanwhile()
    {
        var picture = Texture.From(2000, 1500, new byte[2000 * 1500 * 4]);
        var sharing = PictureExport.ShareAsync(picture);
        // The picture is disposed while the sharing may still be at work, so ShareAsync must have
        // taken what it needs from it before it returns its task. The large size gives the
        // encoding time to overlap.
        picture.Dispose();
        Loop.Run(sharing);
        using var kept = SkiaSharp.SKBitmap.Decode(Assert.Single(Directory.GetFiles(PictureExport.Folder)));
        Assert.Equal((2000, 1500), (kept.Width, kept.Height));
    }
}
