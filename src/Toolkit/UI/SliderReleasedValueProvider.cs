namespace Shared.UI;

/// <summary>Tells a slider's value once, when the player lets go.</summary>
[Needs(typeof(Slider))]
public sealed class SliderReleasedValueProvider : Component
{
    Slider _slider = null!;

    public Observable<float> OnChangeValue => _slider.Released;
}
