namespace Ostra.OutGame.Gacha;

/// <summary>Asks before the whole presentation of a draw is skipped.</summary>
public sealed class GachaAllSkipConfirmPopup : ChoicePopup
{
    const float MaxHeight = 600;

    Text _titleText = null!, _contentText = null!;
    ScrollArea _scrollView = null!;
    Node _scrollbarObject = null!;

    protected override void OnCreate()
    {
        TakesEnter = true;
        _ = new ContentHeightLimiter(_scrollView, _scrollbarObject, MaxHeight);
    }

    public static GachaAllSkipConfirmPopup Open()
    {
        var popup = AppServices.PopupProvider.Provide<GachaAllSkipConfirmPopup>();
        popup.Setup(CommonTexts.GetText("gacha_all_skip_confirm_title"), CommonTexts.GetText("gacha_all_skip_confirm_text"));
        return popup;
    }

    public void Setup(string title, string text)
    {
        _titleText.Value = title;
        _contentText.Value = text;
        Setup(useDefaultButtonSE: true);
    }
}
