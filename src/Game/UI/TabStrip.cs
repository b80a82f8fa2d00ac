using Shared.Audio;

namespace Ostra.UI;

/// <summary>Tabs or similar choices, of which exactly one is open. The template assigns a toggle to each.</summary>
[Needs(typeof(ToggleGroup))]
public sealed class TabStrip : Component
{
    Toggle[] _tabs = [];
    readonly Subject<int> _opened = new();

    /// <summary>Emits the index of a tab that the player has opened.</summary>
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

    /// <summary>Hides a tab that would make no difference on this screen.</summary>
    public void Hide(int index) => _tabs[index].Node.Active = false;

    /// <summary>Opens a tab without emitting <see cref="Opened"/>.</summary>
    public void Open(int index) => _tabs.ElementAtOrDefault(index)?.SetSilently(true);
}
