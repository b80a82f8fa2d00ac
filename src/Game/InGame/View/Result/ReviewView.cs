namespace Ostra.InGame.View;

/// <summary>Asks once what the player thinks of the game.</summary>
public sealed class ReviewView : Component
{
    /// <summary>Ends when the player has answered; the store's page alone is no answer yet.</summary>
    public async Task ShowReviewPopup()
    {
        if (!ReviewPrompt.ShouldAsk()) return;
        ReviewPrompt.ClearCanReview();
        var popup = AppServices.ErrorPopupProvider.Provide<CommonPopup>();
        popup.Setup(CommonTexts.GetText("popup_review_title"), CommonTexts.GetText("popup_review_desc"), CommonTexts.GetText("popup_review_yes"), CommonTexts.GetText("popup_review_no"));
        popup.YesButtonInput.OnClickOnce.Subscribe(_ => App.Open(CommonTexts.GetText("review_url_android"))).AddTo(popup);
        await popup.OnClose.FirstAsync(popup.Node.Life);
    }
}
