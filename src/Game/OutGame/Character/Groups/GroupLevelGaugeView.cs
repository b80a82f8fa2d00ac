using Ostra.Stores;

namespace Ostra.OutGame.Character;

/// <summary>A group's level, and how many more levels its couriers need together for the next one.</summary>
public sealed class GroupLevelGaugeView : Component
{
    Text _currentLevelText = null!, _remainLevelCountText = null!;
    Image _gaugeImage = null!;

    public void Setup(GroupLevelGaugeDTO gauge)
    {
        _currentLevelText.Value = $"{gauge.CurrentGroupLevel}";
        _remainLevelCountText.Value = gauge.IsGroupLevelMax ? "0" : $"{gauge.RemainLevelCnt}";
        _gaugeImage.Fill = gauge.RemainGaugePercent;
    }
}
