namespace Ostra.Tests;

public sealed class ServedActionsTests
{
    [Fact]
    public void Every_action_that_is_published_is_served_somewhere() => Assert.Empty(ServedActions.UnservedInCode());
}
