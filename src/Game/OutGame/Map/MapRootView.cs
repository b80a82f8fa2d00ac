namespace Ostra.OutGame.Map;

public sealed class MapRootView : SimpleRootView;
