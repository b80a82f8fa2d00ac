using SkiaSharp;

namespace Packer;

/// <summary>The game's own letters, taken from the system's package so that every machine lays out texts alike.</summary>
sealed class FontPack : PackBuilder
{
    public override string Name => "fonts";

    public override bool Uses(ContentFile file) => false;

    public override Dictionary<string, byte[]> Build(ContentFile[] files, ICollection<string> faults)
    {
        var fonts = new Dictionary<string, byte[]>();
        Add("Regular", SKFontStyle.Normal);
        Add("Bold", SKFontStyle.Bold);
        return fonts;

        void Add(string name, SKFontStyle style)
        {
            using var face = SKFontManager.Default.MatchFamily("Noto Sans", style);
            if (face?.FamilyName != "Noto Sans" || face.FontWeight != style.Weight)
            {
                faults.Add($"Font: Noto Sans {name} is not installed (package fonts-noto-core)");
                return;
            }
            using var stream = face.OpenStream();
            var bytes = new byte[stream.Length];
            stream.Read(bytes, bytes.Length);
            fonts[$"Font/NotoSans-{name}"] = bytes;
        }
    }
}
