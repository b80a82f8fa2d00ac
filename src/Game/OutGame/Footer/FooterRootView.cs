namespace Ostra.OutGame.Footer;

public sealed class FooterRootView : SimpleRootView;
