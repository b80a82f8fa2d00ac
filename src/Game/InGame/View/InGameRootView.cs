namespace Ostra.InGame.View;

/// <summary>Sets up the views of a battle in their order.</summary>
public class InGameRootView : SimpleRootView;

/// <summary>Sets up the views of a raid battle in their order.</summary>
public sealed class RaidInGameRootView : InGameRootView;
