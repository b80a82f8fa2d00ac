using Ostra.Stores;

namespace Ostra.OutGame.UserProfile.View;

/// <summary>Lets the player choose one of the emblems that they have earned.</summary>
public sealed class UserProfileTitleSelectPopup : BasePopup
{
    CommonButton _closeButton = null!, _confirmButton = null!;
    UserProfileTitleListController _controller = null!;

    public override IButtonInput YesButtonInput => _confirmButton;
    public override IButtonInput CloseButtonInput => _closeButton;
    public int SelectingTitleId => _controller.Chosen?.CharacterUniqId ?? StatusAPI.GetTitleId();

    protected override void OnCreate() => TakesEnter = true;

    public void Setup()
    {
        var titles = EmblemStore.Instance.Emblems.Select(emblem => new ProfileIconDto(emblem.EmblemId)).ToList();
        _controller.SetUp(titles, titles.Find(title => title.CharacterUniqId == UserProfileStore.Instance.TitleId.CurrentValue));
        Setup(useDefaultButtonSE: true);
    }
}
