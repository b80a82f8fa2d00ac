using Ostra.OutGame.Map.Effect;

namespace Ostra.OutGame.Event;

/// <summary>
/// Celebrates that an event has been cleared, until the player goes on. The node is only active meanwhile: otherwise its button would take every tap.
/// </summary>
public class EventClearEffectView : ClearCelebration
{
    Image[] _clearEffectImages = [];

    public void Setup(Sprite? title)
    {
        foreach (var image in _clearEffectImages) image.Sprite = title;
    }

    public Task DisplayClearEffect(IdleStoryResult result = IdleStoryResult.Clear, CancellationToken token = default) => result switch
    {
        IdleStoryResult.Clear => Show("ClearShow", "ClearHide", token),
        IdleStoryResult.Complete => Show("CompleteShow", "CompleteHide", token),
        _ => Task.CompletedTask,
    };

    public Task DisplayLimitedClearEffect(CancellationToken token = default) => Show("LimitedCourseShow", "LimitedCourseHide", token);

    async Task Show(string show, string hide, CancellationToken token)
    {
        Node.Active = true;
        try
        {
            await Celebrate(show, hide, isWait: true, token);
        }
        finally
        {
            if (this.IsAlive()) Node.Active = false;
        }
    }
}

public sealed class RaidEventClearEffectView : EventClearEffectView;
public sealed class MarathonEventClearEffectView : EventClearEffectView;
