using Ostra.Stores;

namespace Ostra.OutGame.Character;

/// <summary>What a group's level gives now, and what the next one will.</summary>
public sealed class GroupLevelDetailPopup : BasePopup
{
    CommonButton _closeButton = null!;
    GroupLevelDetailView _groupLevelDetailView = null!;

    public override IButtonInput YesButtonInput => _closeButton;
    public override IButtonInput CloseButtonInput => _closeButton;

    public void Setup(GroupLevelDTO group, PieceColor color)
    {
        _groupLevelDetailView.Setup(group, color);
        Setup(useDefaultButtonSE: true);
    }
}
