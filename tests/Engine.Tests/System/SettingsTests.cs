namespace Engine.Tests;

public sealed class SettingsTests : EngineTest
{
    [Fact]
    public void A_save_waits_for_what_is_on_its_way_to_the_disk()
    {
        Settings.Set("coins", 7);
        Loop.RunFor(.6f);
        Settings.Save();
        Assert.Contains("7", File.ReadAllText(Files.Path("settings.json")));
    }

    [Fact]
    public void Settings_are_written_again_once_the_disk_takes_them()
    {
        var path = Directory.CreateDirectory(Files.Path("settings.json")).FullName;
        Settings.Set("coins", 7);
        Loop.RunFor(1);
        Assert.True(SpinWait.SpinUntil(() => Errors.Any(), 10_000));
        Directory.Delete(path);
        Settings.Set("coins", 8);
        Loop.RunFor(1);
        Assert.True(SpinWait.SpinUntil(() => File.Exists(path), 10_000));
    }
}
