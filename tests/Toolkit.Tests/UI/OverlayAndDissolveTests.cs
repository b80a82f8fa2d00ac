using Shared.UI;
using Color = SkiaSharp.SKColorF;

namespace Shared.Tests.UI;

public sealed class OverlayAndDissolveTests : ToolkitTest
{
    [Fact]
    public void An_overlay_tints_its_own_picture_and_none_that_shares_the_material()
    {
        var shared = new Material();
        var picture = Node.Create("picture").Add<Image>();
        picture.Material = shared;
        var overlay = picture.Node.Add<RendererColorOverlayController>();
        overlay.OverlayColor = new(1, 0, 0);
        overlay.BlendMode = BlendMode.Add;
        Loop.RunFor(.1f);
        Assert.Equal((new Color(1, 0, 0), BlendMode.Add), (picture.Material!.Color, picture.Material.Blend));
        overlay.Transparency = .5f;
        Loop.RunFor(.1f);
        Assert.Equal(new Color(1, .5f, .5f), picture.Material.Color);
        Assert.Equal((Color.White, BlendMode.Normal), (shared.Color, shared.Blend));
    }

    [Fact]
    public void A_dissolving_picture_disappears_and_can_be_restored()
    {
        var picture = Node.Create("picture").Add<Image>();
        picture.Color = picture.Color.WithAlpha(.8f);
        var dissolve = picture.Node.Add<DissolveScript>();
        dissolve.LaunchDissolve();
        Loop.RunFor(.5f);
        Assert.InRange(picture.Color.Alpha, .3f, .5f);
        Loop.RunFor(1);
        Assert.Equal(0, picture.Color.Alpha);
        dissolve.StartDissolveValue = 1;
        dissolve.EndDissolveValue = 0;
        dissolve.LaunchDissolve();
        Loop.RunFor(1.5f);
        Assert.Equal(.8f, picture.Color.Alpha);
    }
}
