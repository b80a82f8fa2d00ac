using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Map.Tutorial;

/// <summary>The map of the tutorial. Everything but the next step is darkened, and the player is told what to do.</summary>
public sealed class TutorialMapFieldView : MapFieldView
{
    const string Layer = "Tutorial";
    const int FirstStageId = 1001;

    TutorialShowView _tutorialShowView = null!;
    Node _tutorialBackground = null!, _tutorialCharaArrow = null!;

    protected override bool OnlyCurrentCanBeTapped => true;

    public override void Setup()
    {
        base.Setup();
        MapStore.Instance.FirstClearInfo.Subscribe(info => ShowStageMessage(info.IsPending, info.StageId)).AddTo(this);
    }

    /// <summary>Shows what can be tapped in front of the darkness.</summary>
    protected override void OnProgressShown()
    {
        _tutorialBackground.Active = _tutorialCharaArrow.Active = TutorialStore.Instance.Step.CurrentValue == TutorialStep.TutorialStage;
        Nodes.FirstOrDefault(node => node.IsCurrent)?.View?.SetLayer(Layer);
        Character.Node.SetLayer(Layer);
    }

    /// <summary>Shows a message after the first and the second tutorial stage.</summary>
    void ShowStageMessage(bool isDue, int stageId)
    {
        var number = stageId - FirstStageId + 1;
        if (!isDue || number is < 1 or > 2) return;
        var wasDark = _tutorialBackground.Active;
        _tutorialBackground.Active = false;
        _tutorialShowView.ShowTutorialMessagePopup(number, null, () => _tutorialBackground.Active = wasDark);
    }

    protected override void ShowStageDetailPopup(MapStageDetail detail)
    {
        var popup = OpenDetails(detail, isTutorial: true);
        _tutorialShowView.ShowTutorialArrowPopupDelay(popup.YesButton.Node, () =>
        {
            AudioMixerOperator.Instance.PlayOneShot(SoundCatalogue.Group.Se.Tap, SoundCatalogue.Se.Puzzlestart, false);
            StartStage(detail.Node);
        }, ArrowDirection.Right);
    }
}
