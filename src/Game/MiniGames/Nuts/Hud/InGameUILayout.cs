using Ostra.Nuts.InGame.SortPuzzle;
using Ostra.Nuts.InGame.SortPuzzle.View;

namespace Ostra.Nuts.InGame;

/// <summary>Everything around the nut puzzle: the stage's number, and the buttons that help.</summary>
public sealed class InGameUILayout : Component
{
    Canvas _canvas = null!;
    Image _headerArea = null!;
    Text _stageText = null!, _revertItemCount = null!, _revertItemAdAddCount = null!;
    CommonButton _revertItemButton = null!, _addContainerItemButton = null!, _resetItemButton = null!, _topButton = null!;
    CommonButton _tutorialButton = null!;
    Node _viewArea = null!, _revertItemCountPop = null!, _revertItemAdPop = null!, _addContainerItemAdPop = null!;
    Particles _clearEffect = null!;
    [States("Stuck", "Free")]
    ClipPlayer _help = null!;
    bool _isStuck;

    public CommonButton RevertItemButton => _revertItemButton;
    public CommonButton AddContainerItemButton => _addContainerItemButton;
    public CommonButton ResetItemButton => _resetItemButton;
    public CommonButton TopButton => _topButton;
    public CommonButton TutorialButton => _tutorialButton;

    public void Init(int stageNumber)
    {
        // After the last stage its colour stays, whichever stages are repeated.
        var stage = MiniGameMasterAPI.GetNutsStageEntity(stageNumber) ?? MiniGameMasterAPI.GetNutsStageEntities()[^1];
        _stageText.Value = StageText(stageNumber);
        _headerArea.Sprite = ResourceLoader.LoadNutsSprite($"img_panel_minigame_04_{stage.HeaderColorId:D2}");
    }

    /// <summary>Returns the text of a stage number. Above the limit, that is the limit with a plus sign.</summary>
    public static string StageText(int stageNumber)
    {
        var limit = MiniGameConstants.GetInt("nuts_limit_stage_number");
        return stageNumber > limit ? $"{limit:N0}+" : $"{Math.Max(0, stageNumber)}";
    }

    /// <summary>Returns the area for the bolts: its lower left corner and its size, as fractions of the screen.</summary>
    public (Vector2 Min, Vector2 Size) GetViewAreaViewport()
    {
        var corners = _viewArea.Box!.Corners();
        var min = _canvas.Camera!.ToViewport(corners[0]);
        var max = _canvas.Camera.ToViewport(corners[2]);
        return (min, max - min);
    }

    public void ShowReverts(RevertStatus status)
    {
        _revertItemCountPop.Active = !status.NeedsAd;
        _revertItemAdPop.Active = status.NeedsAd;
        _revertItemCount.Value = $"{status.FreeRemaining}";
        _revertItemAdAddCount.Value = $"{status.Remaining}";
    }

    public void ShowAddContainer(bool canAdd, bool needsAd)
    {
        _addContainerItemButton.SetInteractable(canAdd);
        _addContainerItemAdPop.Active = canAdd && needsAd;
    }

    /// <summary>Shows or hides the hint that no move is left, with what helps then.</summary>
    public void ShowStuck(bool isStuck)
    {
        if (_isStuck == isStuck) return;
        _isStuck = isStuck;
        _help.Play(isStuck ? "Stuck" : "Free");
    }

    public void PlayQuenbyClearEffect() => _clearEffect.PlayNow();
}
