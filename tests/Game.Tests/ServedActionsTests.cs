/*
 * Fails as soon as ServedActions finds a published action without a handler.
 */
namespace Ostra.Tests;

public sealed class ServedActionsTests
{
    [Fact]
    public void Every_published_action_has_a_handler() => Assert.Empty(ServedActions.MissingInCode());
}
