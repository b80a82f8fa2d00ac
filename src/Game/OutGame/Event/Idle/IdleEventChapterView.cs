/*
 * Follows the ride model and shows its chapter and mileage, while publishing the actions that move
 * the ride on. A new chapter state goes through ShowStop, which fills in the stop and then calls
 * ShowMileage; mileage changes call ShowMileage directly. The frame and save actions begin once
 * driving has started, and end with this view.
 */
using Ostra.Stores;

namespace Ostra.OutGame.Event.Idle;

/// <summary>
/// Shows the progress in the chapter, the distance to the next stop, and who waits there. It
/// also drives the ride: it publishes an action for each frame, and another to save regularly.
/// </summary>
public sealed class IdleEventChapterView : SimpleViewBase
{
    Text _title = null!, _nowCourseNumber = null!, _maxCourseNumber = null!, _currentMileage = null!, _nextMileage = null!;
    Image _fillImage = null!, _bossImage = null!;
    [States("Default", "Loop_Boss", "Show_Story")]
    ClipPlayer _fillAnimation = null!;
    Node _bossBalloon = null!, _storyBalloon = null!;
    /// <summary>
    /// The whole mileage last written as text, or -1 to force the next update.
    /// </summary>
    int _shown = -1;

    static IdleEventModel Ride => IdleEventModel.Instance;

    public override void Setup()
    {
        if (!Ride.IsOpen) return;
        Ride.ChapterInfo.Subscribe(chapter =>
        {
            if (chapter?.CurrentCourse is { } stop) ShowStop(chapter, stop);
        }).AddTo(this);
        Ride.Mileage.Subscribe(ShowMileage).AddTo(this);
        // Only the first start counts: a second set of subscriptions would publish every frame's
        // time twice and make the ride too fast.
        Ride.DriveStarted.Take(1).Subscribe(_ =>
        {
            Node.EveryUpdate().Subscribe(_ => EventBus.Instance.Publish(new IdleDriveFrameAction(Time.Delta))).AddTo(this);
            // At least one second, so that a missing or zero setting can't make the timer save
            // without pause.
            Observable.Interval(TimeSpan.FromSeconds(Math.Max(1, IdleEventConstants.GetInt("save_mileage_interval"))))
                .Subscribe(_ => EventBus.Instance.Publish(new IdleDriveStateSaveAction())).AddTo(this);
        }).AddTo(this);
    }

    void ShowStop(IdleChapterDto chapter, IdleCourseDto stop)
    {
        _title.Value = chapter.Title;
        _nowCourseNumber.Value = $"{chapter.CurrentCourseNumber}";
        _maxCourseNumber.Value = $"{chapter.CourseCount}";
        _nextMileage.Value = Distance(stop.Mileage);
        var isStory = stop.Kind == IdleCourseKind.Story;
        _storyBalloon.Active = isStory;
        _bossBalloon.Active = !isStory;
        // If the stop has no enemies, the previous picture stays.
        if (!isStory && Ride.EnemiesAt(stop) is [var leader, ..])
            _bossImage.Sprite = ResourceLoader.LoadCharacterThumbSprite(leader.UniqId, "default");
        // A new stop can come with the same whole mileage as the last, such as 0. Without the
        // reset, ShowMileage would return early and keep the old stop's text and animation.
        _shown = -1;
        ShowMileage(Ride.Mileage.CurrentValue);
    }

    void ShowMileage(float mileage)
    {
        if (Ride.ChapterInfo.CurrentValue?.CurrentCourse is not { } stop) return;
        // A stop at distance 0 counts as reached; this also avoids dividing by zero.
        _fillImage.Fill = stop.Mileage > 0 ? mileage / stop.Mileage : 1;
        // Updating text takes longer than updating the bar, so do it only when the number changes.
        if ((int)mileage == _shown) return;
        // The early return above can't miss the arrival, as stops lie at whole distances: for a
        // stop at 500, 499.9 counts as 499, and reaching 500 changes the number.
        var isThere = mileage >= stop.Mileage;
        _shown = (int)mileage;
        _currentMileage.Value = Distance(Math.Min(_shown, stop.Mileage));
        var arrived = stop.Kind == IdleCourseKind.Story ? "Show_Story" : "Loop_Boss";
        var state = isThere ? arrived : "Default";
        // Starting the same state again would send its loop back to the beginning at every new
        // number.
        if (_fillAnimation.Current != state) _fillAnimation.Play(state);
    }

    static string Distance(int mileage) => $"{mileage:N0}";
}
