namespace Engine.Tests;

public sealed class SettingsTests : EngineTest
{
    [Fact]
    public void Saving_the_settings_waits_for_a_write_that_is_under_way()
    {
        Settings.Set("coins", 7);
        Loop.RunFor(.6f);
        Settings.Save();
        Assert.Contains("7", File.ReadAllText(Files.Path("settings.json")));
    }

    [Fact]
    public void Settings_are_saved_once_the_disk_accepts_them_again()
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
