/*
 * Keeps track of which components exist, are shown and have started, and calls the hook that
 * belongs to each change. Create enters a component in the frame lists, Follow compares its shown
 * state with the last one and queues it for Start, and End marks it as gone. Update and LateUpdate
 * share Run, which passes over components that haven't started, are hidden or are gone. Hooks may
 * call back into these methods, so flags are set before the hook runs.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>Calls the hooks of all components, in order of creation. An exception in one hook doesn't affect the others.</summary>
static class Updates
{
    [Flags]
    enum Hooks { None = 0, Update = 1, Late = 2 }

    /// <summary>
    /// Filled by HooksOf on the first component of a type. It depends only on the type, so Reset
    /// can leave it alone.
    /// </summary>
    static readonly ConcurrentDictionary<Type, Hooks> Known = new();
    static readonly List<Component> Starting = [], Updating = [], Lates = [];
    /// <summary>
    /// Set by End when a component goes, and cleared by Run once the lists no longer hold any that
    /// are gone.
    /// </summary>
    static bool _holes;

    /// <summary>Registers a component, whose fields must be set by now, and calls <see cref="Component.OnCreate"/>.</summary>
    public static void Create(Component component)
    {
        if (component.Created || component.Gone) return;
        component.Created = true;
        var hooks = HooksOf(component.GetType());
        // Only types that override the hook enter the list, so the others cost nothing per frame.
        // Run still passes over the component until Start has marked it.
        if (hooks.HasFlag(Hooks.Update)) Updating.Add(component);
        if (hooks.HasFlag(Hooks.Late)) Lates.Add(component);
        Call(component, static c => c.OnCreate());
    }

    /// <summary>Calls <see cref="Component.OnShow"/> or <see cref="Component.OnHide"/> if the component has become active or inactive.</summary>
    public static void Follow(Component component)
    {
        if (!component.Created || component.Gone) return;
        var shown = component.Enabled && component.Node.IsActive;
        if (shown == component.IsShown) return;
        // Stored before the hook runs, so that a nested call with the same state returns above
        // instead of repeating the hook.
        component.IsShown = shown;
        if (!shown)
        {
            Call(component, static c => c.OnHide());
            return;
        }
        if (!component.Started && !component.Waiting)
        {
            component.Waiting = true;
            Starting.Add(component);
        }
        Call(component, static c => c.OnShow());
    }

    /// <summary>
    /// Calls OnHide only if the component was shown, and OnDestroy only if it was created, in that
    /// order. As Gone is set first, Follow ignores the component from then on.
    /// </summary>
    public static void End(Component component)
    {
        component.Gone = _holes = true;
        if (component.IsShown)
        {
            component.IsShown = false;
            Call(component, static c => c.OnHide());
        }
        if (component.Created) Call(component, static c => c.OnDestroy());
    }

    public static void Start()
    {
        // Components that are added meanwhile start in the next frame.
        var count = Starting.Count;
        for (var i = 0; i < count && i < Starting.Count; i++)
        {
            var component = Starting[i];
            component.Waiting = false;
            // A component hidden since it was queued leaves the queue without OnStart, and Follow
            // queues it again when it is next shown.
            if (component.Gone || !component.IsShown || component.Node.IsGone) continue;
            component.Started = true;
            Call(component, static c => c.OnStart());
        }
        Starting.RemoveRange(0, Math.Min(count, Starting.Count));
    }

    public static void Update() => Run(Updating, static c => c.OnUpdate());
    public static void LateUpdate() => Run(Lates, static c => c.OnLateUpdate());

    public static void Reset()
    {
        Starting.Clear();
        Updating.Clear();
        Lates.Clear();
    }

    static void Run(List<Component> components, Action<Component> hook)
    {
        if (_holes)
        {
            Updating.RemoveAll(static c => c.Gone);
            Lates.RemoveAll(static c => c.Gone);
            _holes = false;
        }
        var count = components.Count;
        // The count is fixed before the loop, so components added by a hook wait for the next
        // call. The second check ends the loop if a hook clears the list.
        for (var i = 0; i < count && i < components.Count; i++)
            if (components[i] is { Started: true, IsShown: true, Gone: false } component && !component.Node.IsGone)
                Call(component, hook);
    }

    internal static void Call(Component component, Action<Component> hook)
    {
        var before = Loop.Running;
        Loop.Running = component;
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
            Loop.Running = before;
        }
    }

    static Hooks HooksOf(Type type) => Known.GetOrAdd(type, static type =>
    {
        var hooks = Hooks.None;
        if (Overrides(type, nameof(Component.OnUpdate))) hooks |= Hooks.Update;
        if (Overrides(type, nameof(Component.OnLateUpdate))) hooks |= Hooks.Late;
        return hooks;
    });

    static bool Overrides(Type type, string hook)
    {
        // Reflection returns the most derived version of the parameterless method, so its
        // declaring type is Component only if no class in between overrides it.
        var method = type.GetMethod(hook, BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public, [])!;
        return method.DeclaringType != typeof(Component);
    }
}
