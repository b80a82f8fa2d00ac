namespace Ostra.OutGame.Deck;

public sealed class DeckRootView : SimpleRootView;
