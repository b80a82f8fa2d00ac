/*
 * Fills a popup with the texts and the detail view of one courier, then shows it; Setup does all
 * of this in a single call.
 */
using Shared.Audio;

namespace Ostra.OutGame.Event.Idle;

/// <summary>Tells the player which courier opens the special course, and where to recruit them.</summary>
public sealed class AnnounceLimitedCoursePopup : ChoicePopup
{
    Text _title = null!, _subTitle = null!, _desc = null!;
    CharacterDetailView _characterDetail = null!;

    protected override void OnCreate() => TakesEnter = true;

    public void Setup(CharacterSummaryDto courier)
    {
        _title.Value = IdleEventTexts.GetText("lock_limited_course_popup_title");
        _subTitle.Value = IdleEventTexts.GetText("lock_limited_course_popup_sub_title");
        _desc.Value = IdleEventTexts.Format("lock_limited_course_popup_description", courier.SkinName);
        _characterDetail.Setup(courier);
        _closeButton.Setup(SoundCatalogue.Se.Close);
        // The subscription ends with the popup, and reacts to one click so that a double tap
        // doesn't hide it twice.
        _closeButton.OnClickOnce.Subscribe(_ => Hide()).AddTo(this);
        Show();
    }
}
