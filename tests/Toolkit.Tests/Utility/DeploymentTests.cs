using Shared.Utility;

namespace Shared.Tests.Utility;

public sealed class DeploymentTests : ToolkitTest
{
    [Fact]
    public void An_obfuscated_setting_is_read_like_any_other()
    {
        const string key = "a key of ünusual length, such as databases have";
        var hidden = Deployment.Hide(key);
        Assert.DoesNotContain("key", hidden);
        Environment.SetEnvironmentVariable("FERNQUILL_HIDDEN_TEST", hidden);
        Assert.Equal(key, Deployment.Get("hidden.test"));
        Assert.StartsWith("x'", Deployment.Get("database.key"));
    }
}
