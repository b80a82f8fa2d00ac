namespace Ostra.OutGame.Help.View;

/// <summary>A question mark beside a feature. Its template names the constants that say which text explains it.</summary>
public sealed class HelpPopupButtonView : SimpleViewBase
{
    CommonButton _helpButton = null!;
    string _helpIdKeyWord = "", _helpDetailIdKeyWord = "";

    public override void Setup()
    {
        var (category, text) = (CommonConstants.GetInt(_helpIdKeyWord), CommonConstants.GetInt(_helpDetailIdKeyWord));
        _helpButton.WhenTapped(() => AppServices.PopupProvider.Provide<HelpPopup>().Setup(category, text));
    }
}
