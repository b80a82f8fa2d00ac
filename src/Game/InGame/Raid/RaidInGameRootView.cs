namespace Ostra.InGame.View;

/// <summary>Sets up the views of a Big Job's battle in their order.</summary>
public sealed class RaidInGameRootView : InGameRootView;
