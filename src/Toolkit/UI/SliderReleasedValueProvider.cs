namespace Shared.UI;

/// <summary>Reports a slider's value once, when the player releases it.</summary>
[Needs(typeof(Slider))]
public sealed class SliderReleasedValueProvider : Component
{
    Slider _slider = null!;

    public Observable<float> OnChangeValue => _slider.Released;
}
