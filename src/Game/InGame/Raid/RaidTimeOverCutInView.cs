namespace Ostra.InGame.View;

/// <summary>The clock has rung.</summary>
public sealed class RaidTimeOverCutInView : ScreenEffectView;
