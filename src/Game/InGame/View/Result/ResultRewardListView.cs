using Ostra.OutGame.Stage;
using Shared.Audio;

namespace Ostra.InGame.View;

/// <summary>The rewards side by side. They pop in one after the other; more than fit scroll sideways.</summary>
public sealed class ResultRewardListView : Component
{
    const string CellTemplate = "Prefab/InGame/UI/ResultRewardCell";
    const int HorizontalScrollMinCount = 8;
    const float Spacing = 8, MinCellWidth = 68, MaxCellWidth = 100, SecondsAfterLastCell = 1;

    ScrollArea _scrollRect = null!;
    float _delayAnimationSecond = .1f;
    List<ResultRewardCellView> _cells = [];

    public void Setup(IReadOnlyList<StageRewardDto> rewards)
    {
        _scrollRect.Horizontal = rewards.Count >= HorizontalScrollMinCount;
        var width = _scrollRect.Horizontal ? MinCellWidth
            : Math.Min((Box.Width - Spacing * (rewards.Count - 1)) / Math.Max(1, rewards.Count), MaxCellWidth);
        _cells = [.. rewards.Select(_ => ResourceLoader.LoadTemplate(CellTemplate)?.Create<ResultRewardCellView>(_scrollRect.Content.Node))
            .OfType<ResultRewardCellView>()];
        foreach (var (cell, reward) in _cells.Zip(rewards)) cell.SetData(reward, width);
    }

    /// <summary>Completes when all rewards have been shown. Cancelling ends only the waiting, not the animation.</summary>
    public Task Show(CancellationToken cancellation) => PlayCellsIn().WaitAsync(cancellation);

    /// <summary>Shows all rewards that are still to come at once.</summary>
    public void Skip()
    {
        _delayAnimationSecond = 0;
        foreach (var cell in _cells) cell.Show();
    }

    async Task PlayCellsIn()
    {
        _scrollRect.Enabled = false;
        foreach (var cell in _cells)
        {
            await Wait.Seconds(_delayAnimationSecond, Node.Life);
            cell.Show();
        }
        await Wait.Seconds(_delayAnimationSecond > 0 ? SecondsAfterLastCell : 0, Node.Life);
        _scrollRect.Enabled = true;
    }
}

public sealed class ResultRewardCellView : Component
{
    const float ThumbWidth = 90;

    StageRewardItemThumbView _stageRewardItemThumb = null!;
    [States("Show")]
    ClipPlayer _animation = null!;
    bool _isShown;

    public void SetData(StageRewardDto reward, float width)
    {
        Box.Width = width;
        _stageRewardItemThumb.Node.Place.LocalScale = new(MathF.Min(1, width / ThumbWidth));
        _stageRewardItemThumb.Setup(reward);
    }

    public void Show()
    {
        if (_isShown) return;
        _isShown = true;
        BattleSound.Play(SoundCatalogue.Group.Se.Gimmick, SoundCatalogue.Se.Get);
        _animation.Play("Show");
    }
}
