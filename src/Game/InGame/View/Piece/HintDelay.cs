namespace Ostra.InGame.View.Piece;

/// <summary>The time after which the board suggests a move.</summary>
static class HintDelay
{
    /// <summary>Returns null if the player wants no hints.</summary>
    public static float? Of(string scene)
    {
        var speed = OptionAPI.GetHintDisplaySpeed();
        if (speed == HintDisplaySpeedType.Never) return null;
        var delay = InGameParameter.Get(speed == HintDisplaySpeedType.Slow ? "suggest_slow_delay" : "suggest_quick_delay", 0);
        return scene == SceneNames.RaidInGame ? delay + RaidEventConstants.GetFloat("ingame_suggest_delay_raid_stage") : delay;
    }
}
