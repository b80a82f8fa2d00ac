/*
 * Checks that two threads racing to create a singleton end up with one shared instance.
 */
namespace Shared.Utility;

public sealed class SingletonTests
{
    sealed class Slow : Singleton<Slow>
    {
        static readonly Barrier Both = new(2);

        /// <summary>
        /// Holds a constructor call until a second one arrives, or for ten seconds at most, so that
        /// both threads are creating an object at once.
        /// </summary>
        public Slow() => Both.SignalAndWait(TimeSpan.FromSeconds(10));
    }

    [Fact]
    public void Two_threads_that_create_a_singleton_at_once_get_the_same_instance()
    {
        Slow? other = null;
        var thread = new Thread(() => other = Slow.Instance);
        thread.Start();
        var mine = Slow.Instance;
        thread.Join();
        Assert.Same(mine, other);
        Assert.Same(mine, Slow.Instance);
    }
}
