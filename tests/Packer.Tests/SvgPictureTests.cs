using System.Text;
using Packer.Art;
using SkiaSharp;

namespace Packer.Tests;

public sealed class SvgPictureTests
{
    const string Square = "M0 0H10V10H0z", Whole = "M0 0H20V10H0z";
    const string Mask = """<mask id="m" maskUnits="userSpaceOnUse" x="0" y="0" width="20" height="10">""";

    static SKColor[] Draw(string content)
    {
        var svg = $"""<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 20 10" width="20" height="10">{content}</svg>""";
        var (picture, _) = SvgPicture.Read(new MemoryStream(Encoding.UTF8.GetBytes(svg)));
        using var bitmap = new SKBitmap(20, 10);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear();
        canvas.DrawPicture(picture);
        return [bitmap.GetPixel(5, 5), bitmap.GetPixel(15, 5)];      // the middles of the left and the right half
    }

    [Theory]
    [InlineData("a shape without a colour is black", $"""<path d="{Square}"/>""", "ff000000 00000000")]
    [InlineData("colours come from the group around", $"""<g fill="#f00"><path d="{Square}" transform="translate(10)"/></g>""", "00000000 ffff0000")]
    [InlineData("a use brings its own place and colour",
        $"""<defs><path id="a" d="{Square}"/></defs><use href="#a" x="10" fill="#0f0"/>""", "00000000 ff00ff00")]
    [InlineData("an opacity counts once for overlapping shapes",
        $"""<g opacity=".4" fill="#fff"><path d="{Square}"/><path d="{Square}"/></g>""", "66ffffff 00000000")]
    [InlineData("opacities of groups and shapes multiply", $"""<g opacity=".5"><path d="{Square}" fill="#fff" opacity=".4"/></g>""", "33ffffff 00000000")]
    [InlineData("a clip cuts",
        $"""<clipPath id="c"><path d="{Square}"/></clipPath><g clip-path="url(#c)"><path d="{Whole}" fill="#00f"/></g>""", "ff0000ff 00000000")]
    [InlineData("a mask of one white shape cuts too",
        $"""{Mask}<path d="{Square}" fill="#fff"/></mask><g mask="url(#m)"><path d="{Whole}" fill="#00f"/></g>""", "ff0000ff 00000000")]
    [InlineData("a grey mask lets half through",
        $"""{Mask}<path d="{Square}" fill="#fff" opacity=".4"/></mask><g mask="url(#m)"><path d="{Whole}" fill="#fff"/></g>""", "66ffffff 00000000")]
    [InlineData("a hole by the even-odd rule stays open", """<path d="M0 0H10V10H0zM3 3H7V7H3z" fill-rule="evenodd"/>""", "00000000 00000000")]
    [InlineData("a gradient spans the shape", $"""
        <linearGradient id="g"><stop offset=".5" stop-color="#f00"/><stop offset=".5" stop-color="#00f"/></linearGradient>
        <path d="{Whole}" fill="url(#g)"/>
        """, "ffff0000 ff0000ff")]
    public void Shapes_are_drawn_in_the_right_colours(string what, string content, string colours)
    {
        var drawn = string.Join(' ', Draw(content).Select(c => $"{(uint)c:x8}"));
        Assert.True(drawn == colours, $"{what}: {drawn}");
    }

    [Theory]
    [InlineData("<text>Hello</text>", "Art.text")]
    [InlineData("""<path d="M0 0" filter="url(#blur)"/>""", "filter")]
    [InlineData("""<use href="#nobody"/>""", "#nobody")]
    [InlineData("<g>", "(1)")]
    public void An_unreadable_picture_is_refused_with_line_and_reason(string content, string reason) =>
        Assert.Contains(reason, Assert.Throws<InvalidDataException>(() => Draw(content)).Message);
}
