/*
 * Checks how failures are presented: once to the player through the callback given to
 * GameExceptionHandler, as a single log line, and as a code for support.
 */
namespace Ostra.Errors;

public sealed class GameExceptionHandlerTests : RulesTest
{
    [Fact]
    public void An_exception_meant_for_players_is_shown_once()
    {
        var shown = new List<string>();
        var handler = new GameExceptionHandler(failure => shown.Add(failure.Title));
        var exception = new GameErrorCodeException("7", "Title", "Message", FollowUpAction.Through);
        handler.Handle(exception);
        handler.Handle(exception);
        // An exception without a title and message for players must not reach the callback.
        handler.Handle(new InvalidOperationException());
        Assert.Equal(["Title"], shown);
    }

    [Fact]
    public void The_log_line_has_neither_commas_nor_breaks()
    {
        var line = GameExceptionHandler.LogLine(new InvalidOperationException("a,b\r\nc" + new string('x', 3000)));
        Assert.DoesNotContain(',', line);
        Assert.DoesNotContain('\n', line);
        // The message of over 3,000 characters is cut, but at least 2,048 characters of the line
        // remain.
        Assert.InRange(line.Length, 2048, 2300);
    }

    [Fact]
    public void Error_codes_of_the_profile_tell_support_which_step_failed()
    {
        var cause = new InvalidOperationException("cause");
        Exception?[] failures =
            [new Code27302TextException(cause, "abc"), new Code27302Exception(cause), null, new Code1301TextException(cause, "x")];
        // A text follows the code after two underscores, a code without text ends in one, and a
        // missing exception gives 25002_.
        Assert.Equal(["27302__abc", "27302_", "25002_", "1301__x"], failures.Select(ErrorCodes.ProfileErrorCode));
        Assert.Equal("cause", new Code1302Exception(cause).Message);
    }
}
