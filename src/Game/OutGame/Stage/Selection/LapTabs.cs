using Shared.Audio;

namespace Ostra.OutGame.Stage;

/// <summary>A tab for each lap that the player has come to. With one lap there is nothing to choose.</summary>
[Needs(typeof(ToggleGroup))]
public sealed class LapTabs : Component
{
    Node _lapButtonContent = null!;
    Template _lapTab = null!;

    /// <param name="name">What stands on a tab, if not the usual.</param>
    public void Setup(IReadOnlyList<int> laps, int current, Action<int> chosen, Func<int, string>? name = null)
    {
        Node.Active = laps.Count > 1;
        if (!Node.Active) return;
        foreach (var lap in laps)
        {
            var tab = _lapTab.Create<CommonToggle>(_lapButtonContent);
            var label = name?.Invoke(lap) ?? LocalizedText.Format("select-map-popup-times", lap);
            tab.Setup(Node.Get<ToggleGroup>()!, label, label, lap);
            tab.SetOn(lap == current);
            tab.Tab.Changed.Where(isOn => isOn).Subscribe(_ =>
            {
                AudioMixerOperator.PlaySe(SoundCatalogue.Se.Select);
                chosen(lap);
            }).AddTo(this);
        }
    }
}
