/*
 * Checks that a registry without checks refuses to evaluate, and that results cover the types with
 * registered checks, or just the types asked for.
 */
namespace Ostra;

public sealed class NotificationTests : RulesTest
{
    [Fact]
    public async Task Badges_are_evaluated_by_the_checks_registered_for_them()
    {
        var registry = new NotificationRegistry();
        await Assert.ThrowsAsync<InvalidOperationException>(() => registry.EvaluateAllAsync(default));
        registry.RegisterCheck(NotificationType.HasUnrecognizedHideoutResource, () => true);
        // Shares its type with the check that returns true, so its exception must not reach the
        // caller or change that result.
        registry.RegisterAsyncCheck(NotificationType.HasUnrecognizedHideoutResource, _ => throw new InvalidOperationException());
        registry.RegisterAsyncCheck(NotificationType.HasNewHideOutRewards, _ => Task.FromResult(false));
        Assert.Equal([true, false], (await registry.EvaluateAllAsync(default)).Values);
        Assert.Single(await registry.EvaluateAllAsync(default, [NotificationType.HasNewHideOutRewards]));
    }
}
