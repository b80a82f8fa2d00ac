using System.Globalization;

namespace Ostra.InGame.UI;

/// <summary>A courier's power for one colour, and by how much it is raised or lowered at the moment.</summary>
public sealed class StrengthItemView : Component
{
    static readonly Color IncreaseColor = Color.Parse("#2f8a3a"), DecreaseColor = Color.Parse("#5a30a4");

    Text _valueText = null!, _changeText = null!;
    Image _thumbnail = null!;

    public static string Format(float value) => $"{value:N0}";

    public void Setup(PieceColor color, int value, float rate)
    {
        if (ResourceLoader.LoadPieceOutlineIcon(color) is { } icon) _thumbnail.Sprite = icon;
        _valueText.Value = Format(value * rate);
        var percent = (int)MathF.Round(rate * 100) - 100;
        _changeText.Node.Active = percent != 0;
        _changeText.Value = TextFormat.Percent(percent.ToString("+0;-0", CultureInfo.InvariantCulture));
        _changeText.Color = percent > 0 ? IncreaseColor : DecreaseColor;
    }
}
