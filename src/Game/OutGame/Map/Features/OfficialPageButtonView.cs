namespace Ostra.OutGame.Map;

/// <summary>Opens one of the game's own pages on the web, as long as there is one.</summary>
public sealed class OfficialPageButtonView : Component
{
    CommonButton _button = null!;

    public void Setup(string address)
    {
        Node.Active = address is not ("" or AppConstants.UnsetText);
        if (!Node.Active) return;
        _button.WhenTapped(() => App.Open(address));
    }
}
