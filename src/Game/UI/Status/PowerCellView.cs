namespace Ostra.UI;

/// <summary>Shows the power as a sum and for each colour. It can preview what an upgrade would bring, and show what it has brought.</summary>
public sealed class PowerCellView : Component
{
    PowerNumberView _totalPower = null!;

    /// <summary>One for each colour, in the order of <see cref="PieceColor"/>.</summary>
    PowerNumberView[] _colorPowers = [];
    PowerDto? _previewed;

    /// <summary>The actual power, without any preview.</summary>
    public PowerDto? Fixed { get; private set; }

    public void Setup(PowerDto? power)
    {
        Fixed = power;
        PreviewNotAnime(power);
    }

    /// <summary>
    /// Shows what an upgrade would bring. Animates each colour that would rise, and the total if it is higher than in the last preview.
    /// </summary>
    public void Preview(PowerDto? power) => Preview(power, Total(_previewed) < Total(power));

    /// <summary>Like <see cref="Preview(PowerDto)"/>, but always animates the total, as a new level always raises it.</summary>
    public void LevelUpPreview(PowerDto? power) => Preview(power, isRise: true);

    public void PreviewNotAnime(PowerDto? power)
    {
        _previewed = power;
        _totalPower.Write(Total(power));
        for (var i = 0; i < _colorPowers.Length; i++) _colorPowers[i].Write(Of(power, i));
    }

    /// <summary>Shows the new power after an upgrade, and by how much it has risen.</summary>
    public void FixPower(PowerDto? power)
    {
        var preview = _previewed;
        PreviewNotAnime(power);
        _previewed = preview;
        var totalRise = Total(power) - Total(Fixed);
        if (totalRise > 0) _totalPower.ShowIncrease(totalRise);
        for (var i = 0; i < _colorPowers.Length; i++)
        {
            var rise = Of(power, i) - Of(Fixed, i);
            if (rise > 0) _colorPowers[i].ShowIncrease(rise);
        }
        Fixed = power;
    }

    void Preview(PowerDto? power, bool isRise)
    {
        PreviewNotAnime(power);
        if (isRise) _totalPower.Pulse();
        for (var i = 0; i < _colorPowers.Length; i++)
            if (Of(Fixed, i) < Of(power, i)) _colorPowers[i].Pulse();
    }

    static int Total(PowerDto? power) => power?.TotalPower ?? 0;
    static int Of(PowerDto? power, int place) => power?.PowerByColor.GetValueOrDefault(place + 1) ?? 0;
}
