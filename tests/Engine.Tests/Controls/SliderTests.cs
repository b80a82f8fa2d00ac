namespace Engine.Tests;

public sealed class SliderTests : ControlTest
{
    [Fact]
    public void An_amount_is_a_whole_number_between_the_ends_wherever_the_player_drags()
    {
        var slider = Make<Slider>("amount", 100, 100, 300, 50);
        (slider.Max, slider.WholeNumbers) = (5, true);
        var released = new List<float>();
        slider.Released.Subscribe(released.Add);
        foreach (var end in new[] { 290, 600, 20 }) Drag(new(150, 125), new(end, 125));
        Assert.Equal([3, 5, 0], released);
        slider.Value = 9;
        Assert.Equal(5, slider.Value);
    }
}
