namespace Shared.Utility;

public sealed class EventBusTests : IDisposable
{
    sealed record Ring(string Bell);

    sealed class Reports : List<Exception>, IExceptionHandler
    {
        public void Handle(Exception exception) => Add(exception);
    }

    sealed class Renamed : IExceptionConverter
    {
        public Exception Convert(Exception exception) => new InvalidOperationException("renamed", exception);
    }

    readonly EventBus _bus = new();
    readonly List<string> _calls = [];
    readonly Reports _reports = [];

    public EventBusTests() => EventBus.ExceptionHandler = _reports;

    public void Dispose() => EventBus.ExceptionHandler = null;

    [Fact]
    public async Task Handlers_run_in_order_of_registration_and_after_those_they_wait_for()
    {
        // Three handlers that wait: `last` for one that is registered after it, `never` for one that doesn't exist.
        var first = _bus.Register<Ring>(_ => _calls.Add("first"));
        Action<Ring> middle = _ => _calls.Add("middle");
        var probe = new EventBus();
        var middleId = probe.Register(middle);
        _bus.Register<Ring>(_ => _calls.Add("last"), [middleId]);
        _bus.Register<Ring>(_ => _calls.Add("never"), [first + 1]);
        _bus.Register(middle, [first]);
        _bus.Register<Ring>(_ => _calls.Add("second"), []);

        _bus.Publish(new Ring("door"));
        Assert.Equal(["first", "second", "middle", "last"], _calls);

        _calls.Clear();
        await _bus.PublishAsync(new Ring("door"), TestContext.Current.CancellationToken);
        Assert.Equal(["first", "second", "middle", "last"], _calls);
    }

    [Fact]
    public void The_same_handler_is_registered_once_and_removed_by_its_id()
    {
        Action<Ring> handler = ring => _calls.Add(ring.Bell);
        var id = _bus.Register(handler);
        Assert.Equal(id, _bus.Register(handler));
        _bus.Publish(new Ring("once"));
        _bus.Unregister<Ring>(id);
        _bus.Publish(new Ring("gone"));
        Assert.Equal(["once"], _calls);
    }

    [Fact]
    public void TakeOver_replaces_the_other_handlers_until_it_is_disposed()
    {
        _bus.Register<Ring>(_ => _calls.Add("home"));
        var popup = _bus.TakeOver<Ring>(_ => _calls.Add("popup"));
        var question = _bus.TakeOver<Ring>(_ => _calls.Add("question"));
        _bus.Publish(new Ring("door"));
        popup.Dispose();
        _bus.Publish(new Ring("door"));
        question.Dispose();
        _bus.Publish(new Ring("door"));
        Assert.Equal(["question", "question", "home"], _calls);
    }

    [Fact]
    public async Task An_awaited_publish_finishes_each_handler_before_the_next()
    {
        var gate = new TaskCompletionSource();
        var slow = _bus.RegisterAsync<Ring>(async (_, _) => { _calls.Add("start"); await gate.Task; _calls.Add("end"); });
        _bus.Register<Ring>(_ => _calls.Add("after"), [slow]);

        var published = _bus.PublishAsync(new Ring("slow"), TestContext.Current.CancellationToken);
        Assert.Equal(["start"], _calls);
        gate.SetResult();
        await published;
        Assert.Equal(["start", "end", "after"], _calls);
    }

    [Fact]
    public void A_handler_may_register_another_and_publish_its_own_action_again()
    {
        var first = _bus.Register<Ring>(ring =>
        {
            _calls.Add(ring.Bell);
            _bus.Register<Ring>(_ => _calls.Add("new"));
            if (ring.Bell == "outer") _bus.Publish(new Ring("inner"));
        });
        _bus.Register<Ring>(ring => _calls.Add($"{ring.Bell} late"), [first]);

        _bus.Publish(new Ring("outer"));
        Assert.Equal(["outer", "inner", "new", "inner late", "outer late"], _calls);
    }

    [Fact]
    public async Task An_exception_stops_the_publish_and_reaches_the_exception_handler_and_the_publisher()
    {
        _bus.Register<Ring>(_ => throw new FormatException("broken"), new Renamed());
        _bus.Register<Ring>(_ => _calls.Add("unreached"));

        Assert.Equal("renamed", Assert.Throws<InvalidOperationException>(() => _bus.Publish(new Ring("x"))).Message);
        await Assert.ThrowsAsync<InvalidOperationException>(() => _bus.PublishAsync(new Ring("x"), TestContext.Current.CancellationToken));
        Assert.Equal(["renamed", "renamed"], _reports.Select(report => report.Message));
        Assert.Empty(_calls);
    }

    [Fact]
    public void An_exception_in_work_that_a_publish_only_started_is_reported_too()
    {
        _bus.RegisterAsync<Ring>((_, _) => Task.FromException(new FormatException("late")));
        _bus.Publish(new Ring("x"));
        Assert.Equal("late", Assert.Single(_reports).Message);
    }
}
