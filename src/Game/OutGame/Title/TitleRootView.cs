namespace Ostra.OutGame.Title;

public sealed class TitleRootView : SimpleRootView;
