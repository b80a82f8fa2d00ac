namespace Ostra.OutGame.Mission.View;

public sealed class MissionRootView : SimpleRootView;
