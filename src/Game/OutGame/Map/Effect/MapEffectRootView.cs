namespace Ostra.OutGame.Map.Effect;

public sealed class MapEffectRootView : SimpleRootView;
