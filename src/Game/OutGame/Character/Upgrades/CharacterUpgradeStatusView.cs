namespace Ostra.OutGame.Character;

/// <summary>The courier who is being upgraded, with its status, on a background in its colour.</summary>
public abstract class CharacterUpgradeStatusView : Component
{
    protected CharacterStatusView _characterStatusView = null!;
    protected UpgradeThumbCharaView _upgradeThumbCharaView = null!;
    Image _background = null!;

    public virtual void Show(int uniqId, AwakeningCharacterStatus status)
    {
        Node.Active = true;
        _characterStatusView.Setup(status);
        _upgradeThumbCharaView.Show(uniqId);
        _background.Sprite = CourierColors.Background(status.PieceColor) ?? _background.Sprite;
    }
}
