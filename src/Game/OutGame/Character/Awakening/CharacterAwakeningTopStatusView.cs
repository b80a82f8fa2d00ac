namespace Ostra.OutGame.Character;

/// <summary>The status and picture of the chosen courier.</summary>
public sealed class CharacterAwakeningTopStatusView : Component
{
    CharacterStatusView _characterStatusView = null!;
    Image _realCharacterImage = null!;

    public void Show(int uniqId, AwakeningCharacterStatus? status)
    {
        Node.Active = status is not null;
        if (status is null) return;
        _characterStatusView.Setup(status);
        _realCharacterImage.Sprite = ResourceLoader.LoadCharacterRealSprite(uniqId, look: true);
    }
}
