using Ostra.OutGame.Map.Effect;

namespace Ostra.OutGame.Event;

/// <summary>An event's course is done: its title among fireworks, until the player goes on.</summary>
public class EventClearEffectView : ClearCelebration
{
    Image[] _clearEffectImages = [];

    public void Setup(Sprite? title)
    {
        foreach (var image in _clearEffectImages) image.Sprite = title;
    }

    public Task DisplayClearEffect(IdleStoryResult result = IdleStoryResult.Clear, CancellationToken token = default) => result switch
    {
        IdleStoryResult.Clear => Celebrate("ClearShow", "ClearHide", isWait: true, token),
        IdleStoryResult.Complete => Celebrate("CompleteShow", "CompleteHide", isWait: true, token),
        _ => Task.CompletedTask,
    };

    public Task DisplayLimitedClearEffect(CancellationToken token = default) => Celebrate("LimitedCourseShow", "LimitedCourseHide", isWait: true, token);
}

public sealed class RaidEventClearEffectView : EventClearEffectView;
public sealed class MarathonEventClearEffectView : EventClearEffectView;
