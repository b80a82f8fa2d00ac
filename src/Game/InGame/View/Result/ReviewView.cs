using Ostra.Stores;

namespace Ostra.InGame.View;

/// <summary>Asks what the player thinks of the game: once, and perhaps again after an update.</summary>
public sealed class ReviewView : Component
{
    /// <summary>Completes when the player closes the question. The store's page or the mail opens beside it.</summary>
    public async Task ShowReviewPopup()
    {
        if (!ReviewPrompt.ShouldAsk()) return;
        ReviewPrompt.ClearCanReview();
        var popup = AppServices.ErrorPopupProvider.Provide<CommonPopup>();
        popup.StaysOnYes = true;
        popup.Setup(CommonTexts.GetText("popup_review_title"), CommonTexts.GetText("popup_review_desc"),
            CommonTexts.GetText("popup_review_yes"), CommonTexts.GetText("popup_review_no"));
        popup.YesButton.OnClickOnce.Subscribe(_ =>
        {
            Write();
            popup.YesButton.Node.Active = false;
        }).AddTo(popup);
        await popup.OnClose.FirstAsync(popup.Node.Life);
    }

    /// <summary>Opens the store's page, or a mail to us where there is no store.</summary>
    static void Write()
    {
        if (CommonTexts.GetText("review_url_android") is { Length: > 0 } store and not AppConstants.UnsetText) App.Open(store);
        else ContactMailBuilder.ComposeMail(InquiryKind.Opinion, "");
    }
}
