namespace Ostra.OutGame.Help.View;

/// <summary>The question mark beside a feature. Its template sets the names of the two constants that contain the ids of the help text.</summary>
public sealed class HelpPopupButtonView : SimpleViewBase
{
    CommonButton _helpButton = null!;
    string _helpIdKeyWord = "", _helpDetailIdKeyWord = "";

    public override void Setup()
    {
        var category = CommonConstants.GetInt(_helpIdKeyWord);
        var text = CommonConstants.GetInt(_helpDetailIdKeyWord);
        _helpButton.WhenTapped(() => AppServices.PopupProvider.Provide<HelpPopup>().Setup(category, text));
    }
}
