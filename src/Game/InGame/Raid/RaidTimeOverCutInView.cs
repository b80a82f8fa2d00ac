namespace Ostra.InGame.View;

/// <summary>Shown when the time of a raid is over.</summary>
public sealed class RaidTimeOverCutInView : ScreenEffectView;
