using Shared.Audio;

namespace Ostra.UI;

/// <summary>Tabs or joined choices of which exactly one is open. Its template names a toggle for each, of whatever look.</summary>
[Needs(typeof(ToggleGroup))]
public sealed class TabStrip : Component
{
    Toggle[] _tabs = [];
    readonly Subject<int> _opened = new();

    /// <summary>The player has opened this one.</summary>
    public Observable<int> Opened => _opened;
    public int Current => Math.Max(0, Array.FindIndex(_tabs, tab => tab.On));

    protected override void OnCreate()
    {
        var group = Node.Get<ToggleGroup>()!;
        foreach (var (i, tab) in _tabs.Index())
        {
            tab.Group = group;
            tab.Changed.Where(isOn => isOn).WithSe(SoundCatalogue.Se.Select).Subscribe(_ => _opened.OnNext(i)).AddTo(this);
        }
        Open(0);
    }

    /// <summary>For a screen on which it makes no difference.</summary>
    public void Hide(int index) => _tabs[index].Node.Active = false;

    /// <summary>By the screen itself, which knows.</summary>
    public void Open(int index) => _tabs.ElementAtOrDefault(index)?.SetSilently(true);
}
