using ZQ.Lumenfold;

namespace Shared.Tests.Scenes;

public sealed class SharedSetupRunnerTests : ToolkitTest
{
    static readonly List<string> Runs = [];
    static bool _fails;

    sealed class Setup : ISharedSetup
    {
        public async Task LaunchAsync(CancellationToken token)
        {
            Runs.Add("launch");
            await Wait.Seconds(.1f, token);
            if (_fails) throw new InvalidOperationException("no network");
        }

        public async Task InitializeAsync(CancellationToken token, bool isSkipInputName)
        {
            Runs.Add("initialize");
            await Wait.Seconds(.1f, token);
        }
    }

    static SharedSetupRunner<Setup> Runner => SharedSetupRunner<Setup>.Instance;

    public SharedSetupRunnerTests()
    {
        Runs.Clear();
        _fails = false;
    }

    [Fact]
    public void Overlapping_callers_share_one_run_of_each_step()
    {
        var token = TestContext.Current.CancellationToken;
        Loop.Run(Task.WhenAll(Runner.InitializeOnceAsync(token), Runner.InitializeOnceAsync(token)));
        Loop.Run(Runner.InitializeOnceAsync(token));
        Assert.Equal(["launch", "initialize"], Runs);
        Runner.ResetInitialize();
        Loop.Run(Runner.InitializeOnceAsync(token));
        Assert.Equal(["launch", "initialize", "initialize"], Runs);
    }

    [Fact]
    public void A_failed_step_throws_for_all_who_wait_and_runs_again_for_the_next_caller()
    {
        var token = TestContext.Current.CancellationToken;
        _fails = true;
        var first = Runner.InitializeOnceAsync(token);
        var second = Runner.LaunchOnceAsync(token);
        Assert.Throws<InvalidOperationException>(() => Loop.Run(first));
        Assert.Throws<InvalidOperationException>(() => Loop.Run(second));
        _fails = false;
        Loop.Run(Runner.InitializeOnceAsync(token));
        Assert.True(Runner.IsInitialized);
        Assert.Equal(["launch", "launch", "initialize"], Runs);
    }

    [Fact]
    public void If_the_caller_that_runs_the_setup_is_cancelled_a_waiting_one_runs_it()
    {
        var token = TestContext.Current.CancellationToken;
        using var left = new CancellationTokenSource();
        var first = Runner.InitializeOnceAsync(left.Token);
        Loop.RunFor(.15f);
        var second = Runner.InitializeOnceAsync(token);
        left.Cancel();
        Assert.ThrowsAny<OperationCanceledException>(() => Loop.Run(first));
        Loop.Run(second);
        Assert.Equal((true, 2), (Runner.IsInitialized, Runs.Count(run => run == "initialize")));
    }
}
