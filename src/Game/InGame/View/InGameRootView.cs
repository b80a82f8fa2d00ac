namespace Ostra.InGame.View;

/// <summary>Sets up the views of a battle in their order.</summary>
public class InGameRootView : SimpleRootView;

/// <summary>The same for a Big Job.</summary>
public sealed class RaidInGameRootView : InGameRootView;
