namespace Ostra.OutGame.Character;

public sealed class CharacterAwakeningTopRootView : SimpleRootView
{
    CharacterAwakeningTopBaseView _baseView = null!;

    /// <param name="uniqId">The courier to select first; 0 for the first one of the list.</param>
    public void Setup(int uniqId)
    {
        _baseView.Setup(uniqId);
        base.Setup();
    }
}

public sealed class CharacterAwakeningDetailRootView : SimpleRootView
{
    CharacterAwakeningDetailBaseView _baseView = null!;

    public void Setup(int uniqId)
    {
        _baseView.Setup(uniqId);
        base.Setup();
    }
}
