using System.Globalization;
using Shared.Audio;

namespace Ostra.InGame.View;

/// <summary>The rewards side by side. They pop in one after the other; more than fit scroll sideways.</summary>
public sealed class ResultRewardListView : Component
{
    const string Cell = "Prefab/InGame/UI/ResultRewardCell";
    const float CellDelay = .08f, Spacing = 10, MinCell = 84, MaxCell = 120;

    ScrollArea _scrollRect = null!;
    List<ResultRewardCellView> _cells = [];

    public void Setup(IReadOnlyList<StageRewardDto> rewards)
    {
        var width = Math.Clamp((Box.Width - Spacing * (rewards.Count - 1)) / Math.Max(1, rewards.Count), MinCell, MaxCell);
        _cells = [.. rewards.Select(reward => ResourceLoader.LoadTemplate(Cell)?.Create<ResultRewardCellView>(_scrollRect.Content.Node)).OfType<ResultRewardCellView>()];
        foreach (var (cell, reward) in _cells.Zip(rewards)) cell.Setup(reward, width);
    }

    public async Task Show(CancellationToken skip)
    {
        foreach (var cell in _cells)
        {
            cell.Show();
            await Wait.Seconds(CellDelay, skip);
        }
    }

    public void Skip()
    {
        foreach (var cell in _cells) cell.ShowNow();
    }
}

public sealed class ResultRewardCellView : Component
{
    Image _thumbnail = null!;
    Text _amount = null!;
    Node _sRankRewardTagObject = null!, _firstRewardTagObject = null!;
    [States("Default", "Show")]
    ClipPlayer _animation = null!;
    bool _isShown;

    public void Setup(StageRewardDto reward, float width)
    {
        Box.Width = width;
        var item = reward.ItemDto;
        _thumbnail.Sprite = ResourceLoader.LoadItemThumbSprite(item.Type, reward.Thumbnail.ItemId);
        _amount.Value = item.Amount.ToString("N0", CultureInfo.InvariantCulture);
        (_sRankRewardTagObject.Active, _firstRewardTagObject.Active) = (reward.RewardType == StageRewardKind.Rank, reward.RewardType == StageRewardKind.First);
    }

    public void Show()
    {
        if (_isShown) return;
        _isShown = true;
        BattleSound.Play("SE_Gimmick", SoundCatalogue.Se.Get);
        _animation.Play("Show");
    }

    public void ShowNow()
    {
        if (_isShown) return;
        _isShown = true;
        _animation.Play("Default");
    }
}
