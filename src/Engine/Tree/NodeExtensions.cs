using System.Diagnostics.CodeAnalysis;

namespace Engine;

public static class NodeExtensions
{
    /// <summary>Returns false for null, and for anything that has been destroyed.</summary>
    public static bool IsAlive([NotNullWhen(true)] this Node? node) => node is { IsGone: false };

    /// <inheritdoc cref="IsAlive(Node?)"/>
    public static bool IsAlive([NotNullWhen(true)] this Component? component) =>
        component is { IsGone: false, Node: { IsGone: false } };

    /// <summary>Disposes the subscription when the node has been destroyed.</summary>
    public static T AddTo<T>(this T subscription, Node node) where T : IDisposable
    {
        node.Own(subscription);
        return subscription;
    }

    /// <inheritdoc cref="AddTo{T}(T, Node)"/>
    public static T AddTo<T>(this T subscription, Component component) where T : IDisposable => subscription.AddTo(component.Node);

    /// <summary>Emits in every frame in which the node is active, and completes when it has been destroyed.</summary>
    public static Observable<Unit> EveryUpdate(this Node node) => new NodeFrames(node, Frames.Update);

    /// <inheritdoc cref="EveryUpdate"/>
    public static Observable<Unit> EveryLateUpdate(this Node node) => new NodeFrames(node, Frames.Late);

    sealed class NodeFrames(Node node, FrameProvider frames) : Observable<Unit>
    {
        protected override IDisposable SubscribeCore(Observer<Unit> observer)
        {
            var runner = new Runner(node, observer);
            frames.Register(runner);
            return runner;
        }

        sealed class Runner(Node node, Observer<Unit> observer) : IFrameRunnerWorkItem, IDisposable
        {
            bool _over;

            public void Dispose() => _over = true;

            public bool MoveNext(long frameCount)
            {
                if (_over) return false;
                if (node.IsGone)
                {
                    observer.OnCompleted();
                    return false;
                }
                if (node.IsActive) observer.OnNext(Unit.Default);
                return !_over;
            }
        }
    }
}
