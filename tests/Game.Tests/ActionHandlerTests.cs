namespace Ostra.Tests;

public sealed class ActionHandlerTests
{
    [Fact]
    public void Every_published_action_has_a_handler() => Assert.Empty(ActionHandlers.MissingInCode());
}
