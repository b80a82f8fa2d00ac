/*
 * Checks that a saved picture loads with the same size and pixels, and that a truncated or missing
 * file loads as null.
 */
using Shared.ScreenShot;
using Shared.Utility;

namespace Shared.Tests.Utility;

public sealed class LocalTextureTests : ToolkitTest
{
    [Fact]
    public void A_saved_picture_can_be_loaded_and_a_truncated_file_gives_null()
    {
        var token = TestContext.Current.CancellationToken;
        // Makes 48 bytes, four for each of 12 pixels: 255, 5, 10, 15, 255, 25 and so on up to 235.
        var pixels = Enumerable.Range(0, 4 * 3 * 4).Select(i => (byte)(i % 4 == 0 ? 255 : i * 5)).ToArray();
        Loop.Run(LocalTexture.Save(Texture.From(4, 3, pixels), "shot/room", token));
        var back = Loop.Run(LocalTexture.Load("shot/room", token))!;
        Assert.Equal((4, 3), (back.Width, back.Height));
        Assert.Equal(pixels, back.Pixels);
        File.WriteAllBytes(Files.Path("shot/cut"), File.ReadAllBytes(Files.Path("shot/room"))[..9]);
        Assert.Null(Loop.Run(LocalTexture.Load("shot/cut", token)));
        Assert.Null(Loop.Run(LocalTexture.Load("shot/nothing", token)));
    }
}
