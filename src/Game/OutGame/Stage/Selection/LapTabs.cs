using Shared.Audio;

namespace Ostra.OutGame.Stage;

/// <summary>Tabs for the laps through a country's maps, or for the boxes of a prize box event. They are hidden if there is only one.</summary>
[Needs(typeof(ToggleGroup))]
public sealed class LapTabs : Component
{
    Node _lapButtonContent = null!;
    Template _lapTab = null!;

    /// <param name="name">The labels of the tabs, if they aren't the usual ones.</param>
    public void Setup(IReadOnlyList<int> laps, int current, Action<int> chosen, Func<int, string>? name = null)
    {
        Node.Active = laps.Count > 1;
        if (!Node.Active) return;
        foreach (var lap in laps)
        {
            var tab = _lapTab.Create<LapTab>(_lapButtonContent);
            var label = name?.Invoke(lap) ?? LocalizedText.Format("select-map-popup-times", lap);
            tab.Setup(Node.Get<ToggleGroup>()!, label, label, lap);
            tab.SetOn(lap == current);
            tab.Settle();
            tab.Tab.Changed.Where(isOn => isOn).Subscribe(_ =>
            {
                AudioMixerOperator.PlaySe(SoundCatalogue.Se.Select);
                chosen(lap);
            }).AddTo(this);
        }
    }
}

/// <summary>The tab of a lap. It fades between its two looks.</summary>
public sealed class LapTab : CommonToggle
{
    const float FadeSeconds = .4f;

    CanvasGroup _onLook = null!, _offLook = null!;
    Tween? _fade;

    protected override void OnCreate() => Tab.Changed.Subscribe(isOn => _fade = Fade(isOn)).AddTo(this);

    /// <summary>Ends the fade at once, for a tab that has just been created.</summary>
    public void Settle()
    {
        _fade?.Kill();
        Mix(Tab.On ? 1 : 0);
    }

    Tween Fade(bool isOn)
    {
        _fade?.Kill();
        return Tween.Value(_onLook.Alpha, isOn ? 1f : 0, FadeSeconds, Mix).Of(Node);
    }

    void Mix(float on)
    {
        _onLook.Alpha = on;
        _offLook.Alpha = 1 - on;
    }
}
