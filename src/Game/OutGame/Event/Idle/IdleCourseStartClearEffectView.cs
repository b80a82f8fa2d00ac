/*
 * Plays one of three animations for a course effect and completes when it has ended. ShowAsync
 * picks the animation from the effect type, fills in the numbers and chapter pictures, and keeps
 * the view visible only while it plays. The course type in the shared ride model decides which set
 * of pictures is used.
 */
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Event.Idle;

/// <summary>Announces the start or the end of a section of the course.</summary>
public sealed class IdleCourseStartClearEffectView : Component
{
    [States("CourseStart", "CourseClear", "ChapterClearStart")]
    ClipPlayer _animation = null!;
    Image _chapterImage = null!, _clearChapterImage = null!;
    Text _nowText = null!, _maxText = null!;

    public async Task ShowAsync(IdleCourseEffectDto effect, CancellationToken cancellation)
    {
        var state = effect.EffectType switch
        {
            IdleCourseEffectType.Opening or IdleCourseEffectType.Stage => "CourseStart",
            IdleCourseEffectType.StageClear => "CourseClear",
            IdleCourseEffectType.Chapter => "ChapterClearStart",
            _ => "",
        };
        // Other effect types have no animation, so the view stays as it is and the caller goes on
        // at once.
        if (state.Length == 0) return;
        _nowText.Value = $"{effect.CurrentCourseNumber}";
        _maxText.Value = $"{effect.CourseCount}";
        _chapterImage.Sprite = ChapterImage(effect.ChapterNumber);
        // The chapter just finished is the one before: when chapter 3 begins, this shows picture
        // 02 and the other 03.
        _clearChapterImage.Sprite = ChapterImage(effect.ChapterNumber - 1);
        Node.Active = true;
        try
        {
            await _animation.PlayAsTask(state, cancellation);
        }
        finally
        {
            // This also runs after cancellation or failure, when the view may already be destroyed
            // and its node can't be touched.
            if (this.IsAlive()) Node.Active = false;
        }
    }

    /// <summary>
    /// The name joins the course type and the two-digit chapter: chapter 3 of a limited course
    /// gives "limited_03".
    /// </summary>
    static Sprite? ChapterImage(int chapter) =>
        ResourceLoader.LoadIdleChapterImage($"{(IdleEventModel.Instance.CourseType == IdleContentKind.Limited ? "limited" : "normal")}_{chapter:D2}");

    public void PlayStartSE() => AudioMixerOperator.PlaySe(SoundCatalogue.Se.CourseStart);
    public void PlayClearSE() => AudioMixerOperator.PlaySe(SoundCatalogue.Se.CourseClear);
}
