/*
 * Checks that a simulated failure is raised at the selected step and nowhere else. The code
 * chooses the simulation for hideout, marathon or raid, and the selection itself is shared through
 * ExceptionSimulation.Instance rather than passed to the step.
 */
using Kestrune;

namespace Ostra.Errors;

public sealed class ExceptionSimulationTests : RulesTest
{
    [Theory]
    [InlineData(11101, typeof(HideoutInitializeException), "ExceptionSimulation.HideoutFailInitializeOwnedHideoutCharacterMismatch", FollowUpAction.GotoTitle)]
    [InlineData(11301, typeof(HideoutResourceException), "ExceptionSimulation.HideoutResourceError", FollowUpAction.Through)]
    [InlineData(11402, typeof(HideoutLocationException), "11402", FollowUpAction.GotoTitle)]
    [InlineData(12005, typeof(SocialException), "12005", FollowUpAction.Through)]
    [InlineData(40001, typeof(MarathonException), "40000", FollowUpAction.Through)]
    [InlineData(40004, typeof(MarathonException), "40004", FollowUpAction.GotoTitle)]
    [InlineData(50007, typeof(RaidException), "50007", FollowUpAction.GotoTitle)]
    [InlineData(20004, typeof(KestruneException), "", FollowUpAction.Through)]
    [InlineData(11406, typeof(InvalidOperationException), "", FollowUpAction.Through)]
    public void Only_the_selected_step_fails_and_with_its_real_exception(int code, Type failure, string shownCode, FollowUpAction followUp)
    {
        void Run(int step)
        {
            // The ranges are tested from the highest down, since a raid code would also pass the
            // marathon check.
            if (code >= 50000) ExceptionSimulation.SimulateRaid(step, FollowUpAction.Through);
            else if (code >= 20000) ExceptionSimulation.SimulateMarathon(step, FollowUpAction.Through);
            else ExceptionSimulation.SimulateHideout(step, FollowUpAction.Through);
        }
        Run(0);
        Run(code);
        ExceptionSimulation.Instance.SelectedCode = code;
        Run(code + 1);
        // Assert.Throws wants exactly this type, not a derived one. Run passes Through each time,
        // so an expected GotoTitle shows that the code decides the follow-up. The shown code may
        // differ from the step, as 40001 gives 40000.
        var raised = Assert.Throws(failure, () => Run(code));
        if (shownCode != "") Assert.Equal((shownCode, followUp), (((IErrorCodeException)raised).Code, ((IGameException)raised).FollowUp));
    }
}
