/*
 * Tests name cleaning, badge checks and the period of a pass, with no need for an open store.
 * Names are first sanitized and then validated against the letter limit and the forbidden words.
 * Badges go through a registry that is filled step by step, and the pass is compared with the
 * current time.
 */
namespace Ostra.Players;

public sealed class PlayerTests : RulesTest
{
    /// <summary>
    /// Eight letters are just allowed; nine are reported as too long, not cut. Names made of
    /// invisible characters end up empty and count as no name.
    /// </summary>
    [Theory]
    [InlineData("Ab-c_d.e", "Abcde", NameValidationResult.Ok)]
    [InlineData("\u3000 \u3164\u2800", "", NameValidationResult.NoName)]
    [InlineData("Ann 😀", "Ann", NameValidationResult.Ok)]
    [InlineData("e\u0301a", "ea", NameValidationResult.Ok)]
    [InlineData("\u00A0😀", "", NameValidationResult.NoName)]
    [InlineData("\u200B\uFEFF\u00AD", "", NameValidationResult.NoName)]
    [InlineData("\u202EAnn", "Ann", NameValidationResult.Ok)]
    [InlineData("Abcdefgh", "Abcdefgh", NameValidationResult.Ok)]
    [InlineData("Abcdefghi", "Abcdefghi", NameValidationResult.OverMaxLetters)]
    [InlineData("Ad min", "Admin", NameValidationResult.NgWord)]
    public void Names_are_cleaned_and_checked(string typed, string name, NameValidationResult result)
    {
        Constants(("user_name_max_letter_count", 8));
        Master.Outgame.NgWordList = [new() { Word = "Admin" }];
        Assert.Equal(name, TextInputSanitizer.Sanitize(typed));
        Assert.Equal(result, TextInputSanitizer.Validate(name));
    }

    [Fact]
    public async Task Badges_are_evaluated_by_the_checks_registered_for_them()
    {
        var registry = new NotificationRegistry();
        // Has to come before the first registration, because only an empty registry throws here.
        await Assert.ThrowsAsync<InvalidOperationException>(() => registry.EvaluateAllAsync(default));
        registry.RegisterCheck(NotificationType.HasUnrecognizedHideoutResource, () => true);
        registry.RegisterAsyncCheck(NotificationType.HasUnrecognizedHideoutResource, _ => throw new InvalidOperationException());
        registry.RegisterAsyncCheck(NotificationType.HasNewHideOutRewards, _ => Task.FromResult(false));
        Assert.Equal([true, false], (await registry.EvaluateAllAsync(default)).Values);
        // The list of types limits the evaluation to one result, though two types have checks.
        Assert.Single(await registry.EvaluateAllAsync(default, [NotificationType.HasNewHideOutRewards]));
    }

    [Fact]
    public void A_pass_is_no_longer_active_at_its_end_time()
    {
        Assert.False(new PassPeriodState().IsActive);
        // The end itself is outside the period, so a pass that ends now is over, and one that ends
        // a second later is still active. Without an end time it is inactive.
        Assert.False(new PassPeriodState(TimeUtility.Now).IsActive);
        Assert.True(new PassPeriodState(TimeUtility.Now.AddSeconds(1)).IsActive);
    }
}
