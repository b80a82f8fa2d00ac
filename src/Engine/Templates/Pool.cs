namespace Engine;

/// <summary>Reuses objects of one template. Those that aren't needed are inactive.</summary>
public sealed class Pool<T>(Template template, Node parent) where T : Component
{
    readonly Stack<T> _free = new();
    readonly Subject<T> _created = new();

    /// <summary>Emits each object once, when it is created.</summary>
    public Observable<T> Created => _created;

    public T Rent()
    {
        while (_free.TryPop(out var item))
        {
            // Unused objects are destroyed with their scene.
            if (!item.IsAlive()) continue;
            item.Node.Active = true;
            return item;
        }
        return Make();
    }

    public void Return(T item)
    {
        if (!item.IsAlive() || _free.Contains(item)) return;
        item.Node.Active = false;
        _free.Push(item);
    }

    /// <summary>Makes this many in advance, a few in each frame.</summary>
    public async Task Preload(int count, int perFrame)
    {
        for (var made = 0; made < count && parent.IsAlive(); made++)
        {
            if (made > 0 && made % Math.Max(1, perFrame) == 0) await Wait.Frame(parent.Life);
            Return(Make());
        }
    }

    T Make()
    {
        var item = template.Create<T>(parent);
        _created.OnNext(item);
        return item;
    }
}
