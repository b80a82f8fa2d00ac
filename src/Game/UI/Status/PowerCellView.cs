namespace Ostra.UI;

/// <summary>Power: the sum, and what each colour has of it.</summary>
public sealed class PowerCellView : Component
{
    Text _totalPower = null!;

    /// <summary>In the order of the colours.</summary>
    Text[] _colorPowers = [];

    public void Setup(PowerDto? power)
    {
        _totalPower.Value = $"{power?.TotalPower ?? 0:N0}";
        for (var i = 0; i < _colorPowers.Length; i++) _colorPowers[i].Value = $"{power?.PowerByColor.GetValueOrDefault(i + 1) ?? 0:N0}";
    }
}
