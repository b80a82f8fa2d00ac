using System.Globalization;
using Ostra.Stores;

namespace Ostra.OutGame.Story;

/// <summary>Shows the answers that the player can give. They appear one after another, and can be tapped when all are there.</summary>
public sealed class StorySelectView : Component
{
    Place _selectAreaTrans = null!;
    Node _tapGuard = null!;
    Template _selectCellTemplate = null!;
    float _delayAnimationSecond = .1f;
    readonly List<StorySelectCellView> _cells = [];

    public bool IsOpen => _cells.Count > 0;

    public void Close()
    {
        foreach (var cell in _cells) cell.Node.Destroy();
        _cells.Clear();
        _tapGuard.Active = _selectAreaTrans.Node.Active = false;
    }

    public void Offer(IReadOnlyList<StoryDetailDTO> options)
    {
        Close();
        _tapGuard.Active = _selectAreaTrans.Node.Active = true;
        foreach (var option in options)
        {
            var cell = _selectCellTemplate.Create(_selectAreaTrans.Node).Get<StorySelectCellView>()!;
            cell.Setup(option.Param1);
            cell.SelectButton.OnClickOnce.Subscribe(_ => Choose(option)).AddTo(cell);
            _cells.Add(cell);
        }
        Node.Run(() => ShowAsync(options));
    }

    async Task ShowAsync(IReadOnlyList<StoryDetailDTO> options)
    {
        var cells = _cells.ToArray();
        foreach (var cell in cells)
        {
            await Wait.Seconds(_delayAnimationSecond, Node.Life);
            if (cell.IsAlive()) cell.Show();
        }
        var isOpen = options.Select(CanChoose).ToArray();
        // If no answer from the first time is on record, all can be chosen. Otherwise the player would be stuck.
        for (var i = 0; i < cells.Length; i++)
            if (cells[i].IsAlive()) cells[i].SetInteractable(isOpen[i] || !isOpen.Contains(true));
    }

    static bool CanChoose(StoryDetailDTO option)
    {
        var story = StoryStore.Instance;
        if (!story.ChoicesGated) return true;
        return option.Param3 == "IdleEvent"
            && int.TryParse(option.Param5, NumberStyles.Integer, CultureInfo.InvariantCulture, out var choice)
            && IdleStorySelectAPI.HasSelection(IdleEventModel.Instance.EventId, story.ChoiceConditionValue, choice);
    }

    void Choose(StoryDetailDTO option)
    {
        Close();
        EventBus.Instance.Publish(new SelectStoryChoiceAction(option));
    }
}

/// <summary>One answer.</summary>
public sealed class StorySelectCellView : Component
{
    CommonButton _selectButton = null!;
    Text _buttonLabel = null!;
    [States("Show")]
    ClipPlayer _animation = null!;
    CanvasGroup _canvasGroup = null!;

    public CommonButton SelectButton => _selectButton;

    public void Setup(string label)
    {
        _buttonLabel.Value = label;
        _selectButton.SetInteractable(false);
        _canvasGroup.Alpha = 0;
    }

    public void Show() => _animation.Play("Show");
    public void SetInteractable(bool interactable) => _selectButton.SetInteractable(interactable);
}
