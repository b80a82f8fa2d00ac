namespace Shared.UI;

/// <summary>One dot for each page.</summary>
public sealed class IndicatorView : Component
{
    Node? _root;
    Template _prefab = null!;
    List<IndicatorCellView> _cells = [];

    public void Init(int count)
    {
        if (_root is null) return;
        foreach (var cell in _cells) cell.Node.Destroy();
        _cells = [.. Enumerable.Range(0, count).Select(_ => _prefab.Create(_root).Get<IndicatorCellView>()!)];
    }

    /// <summary>An index outside of the pages turns every dot off.</summary>
    public void ChangeCell(int index)
    {
        for (var i = 0; i < _cells.Count; i++) _cells[i].SetOn(i == index);
    }
}

public sealed class IndicatorCellView : Component
{
    Image _img = null!;
    Sprite _onImg = null!, _offImg = null!;

    public void SetOn(bool on) => _img.Sprite = on ? _onImg : _offImg;
}
