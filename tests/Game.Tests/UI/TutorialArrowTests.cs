using Ostra.UI;

namespace Ostra.Tests;

public sealed class TutorialArrowTests : ContentTest
{
    /// <param name="words">Heights at which words stand, from the middle of the key.</param>
    /// <param name="side">Of the key on which the arrow stands: above, below or beside.</param>
    [Theory]
    [InlineData(new float[0], 0, 1)]
    [InlineData(new[] { 90f }, 0, -1)]
    [InlineData(new[] { 90f, -90f }, -1, 0)]
    public void An_arrow_leaves_words_free(float[] words, int sideX, int sideY)
    {
        var eye = Node.Create("eye").Add<Camera>();
        var canvas = Node.Create("canvas").Add<Canvas>();
        canvas.Camera = eye;
        var key = Node.Create("key", canvas.Node).Add<Image>();
        key.Box.Size = new(200, 80);
        foreach (var height in words)
        {
            var text = Node.Create("words", canvas.Node).Add<Text>();
            (text.Value, text.Align, text.Box.Size, text.Box.Anchored) = ("You have 106", Align.Center, new(400, 40), new(0, height));
        }
        var window = Assets.Load<Template>("Prefab/Popup/TutorialArrowModalWindow")!.Create(canvas.Node).Get<TutorialArrowModalWindow>()!;
        Loop.Step(0);

        window.Setup(key.Node, ArrowDirection.Down, 0);

        var arrow = window.Node.All<ClipPlayer>().Single().Node.Parent!.Box!.Anchored;
        Assert.Equal((sideX, sideY), (Math.Sign(arrow.X), Math.Sign(arrow.Y)));
    }
}
