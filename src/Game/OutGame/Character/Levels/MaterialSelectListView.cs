using Ostra.Stores;

namespace Ostra.OutGame.Character;

/// <summary>The items that give experience, from small to extra large.</summary>
public sealed class MaterialSelectListView : Component
{
    SelectItemSliderCellView[] _cellList = [];

    public void Setup<T>(LevelUpgradeStore<T> store) where T : class, new()
    {
        foreach (var cell in _cellList) cell.Setup(store);
    }
}
