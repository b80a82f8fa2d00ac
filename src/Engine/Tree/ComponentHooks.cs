/*
 * Takes components through their life, from OnCreate to OnDestroy, and calls their frame hooks.
 * Node calls Create, then UpdateShown when activity may have changed, and End when the component
 * or its node goes. UpdateShown queues a newly shown component for Start, and Run calls frame
 * hooks only on those that Start has marked as started. The state is split between flags on each
 * component and the static lists here.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>Calls the hooks of all components, in order of creation. An exception in one hook doesn't affect the others.</summary>
static class ComponentHooks
{
    [Flags]
    enum Hooks { None = 0, Update = 1, Late = 2 }

    /// <summary>
    /// Keeps the result of the reflection in Overrides, so that further components of a known type
    /// don't need it.
    /// </summary>
    static readonly ConcurrentDictionary<Type, Hooks> HooksByType = new();
    static readonly List<Component> Starting = [], Updating = [], LateUpdating = [];
    static bool _hasGoneComponents;

    /// <summary>Registers a component, whose fields must be set by now, and calls <see cref="Component.OnCreate"/>.</summary>
    public static void Create(Component component)
    {
        if (component.IsCreated || component.IsGone) return;
        // Set before OnCreate runs, so that a hook that leads back here for the same component
        // doesn't create it twice.
        component.IsCreated = true;
        var hooks = HooksOf(component.GetType());
        if (hooks.HasFlag(Hooks.Update)) Updating.Add(component);
        if (hooks.HasFlag(Hooks.Late)) LateUpdating.Add(component);
        Call(component, static c => c.OnCreate());
    }

    /// <summary>Calls <see cref="Component.OnShow"/> or <see cref="Component.OnHide"/> if the component has become active or inactive.</summary>
    public static void UpdateShown(Component component)
    {
        if (!component.IsCreated || component.IsGone) return;
        var shown = component.Enabled && component.Node.IsActive;
        if (shown == component.IsShown) return;
        component.IsShown = shown;
        if (!shown)
        {
            Call(component, static c => c.OnHide());
            return;
        }
        // A component hidden before its turn is still in the queue; the waiting flag keeps it from
        // entering twice.
        if (!component.IsStarted && !component.IsWaitingToStart)
        {
            component.IsWaitingToStart = true;
            Starting.Add(component);
        }
        Call(component, static c => c.OnShow());
    }

    public static void End(Component component)
    {
        // Only marks the component. Removing it from the lists here would shift the indexes of a
        // loop in Run whose hook led to this call.
        component.IsGone = _hasGoneComponents = true;
        if (component.IsShown)
        {
            component.IsShown = false;
            Call(component, static c => c.OnHide());
        }
        if (component.IsCreated) Call(component, static c => c.OnDestroy());
    }

    public static void Start()
    {
        // Components that are added meanwhile start in the next frame.
        var count = Starting.Count;
        for (var i = 0; i < count && i < Starting.Count; i++)
        {
            var component = Starting[i];
            // Cleared even if the component is skipped below, so that showing it again can put it
            // back in the queue.
            component.IsWaitingToStart = false;
            if (component.IsGone || !component.IsShown || component.Node.IsGone) continue;
            component.IsStarted = true;
            Call(component, static c => c.OnStart());
        }
        // If 3 were waiting and a hook added 1, the first 3 go and the new one stays. Min covers a
        // hook that has emptied the list through Reset.
        Starting.RemoveRange(0, Math.Min(count, Starting.Count));
    }

    public static void Update() => Run(Updating, static c => c.OnUpdate());
    public static void LateUpdate() => Run(LateUpdating, static c => c.OnLateUpdate());

    public static void Reset()
    {
        Starting.Clear();
        Updating.Clear();
        LateUpdating.Clear();
    }

    static void Run(List<Component> components, Action<Component> hook)
    {
        if (_hasGoneComponents)
        {
            // Both lists are cleaned whichever one is about to run, because they share one flag.
            Updating.RemoveAll(static c => c.IsGone);
            LateUpdating.RemoveAll(static c => c.IsGone);
            _hasGoneComponents = false;
        }
        var count = components.Count;
        for (var i = 0; i < count && i < components.Count; i++)
            if (components[i] is { IsStarted: true, IsShown: true, IsGone: false } component && !component.Node.IsGone)
                Call(component, hook);
    }

    internal static void Call(Component component, Action<Component> hook)
    {
        // Hooks can nest: if OnCreate of A adds B, the running component goes from A to B and back
        // to A.
        var before = Loop.RunningComponent;
        Loop.RunningComponent = component;
        try
        {
            hook(component);
        }
        catch (OperationCanceledException) { }
        catch (Exception error)
        {
            App.ReportFailure(error, component.Node);
        }
        finally
        {
            Loop.RunningComponent = before;
        }
    }

    static Hooks HooksOf(Type type) => HooksByType.GetOrAdd(type, static type =>
    {
        var hooks = Hooks.None;
        if (Overrides(type, nameof(Component.OnUpdate))) hooks |= Hooks.Update;
        if (Overrides(type, nameof(Component.OnLateUpdate))) hooks |= Hooks.Late;
        return hooks;
    });

    static bool Overrides(Type type, string hook)
    {
        var method = type.GetMethod(hook, BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public, [])!;
        return method.DeclaringType != typeof(Component);
    }
}
