namespace Ostra.Stores;

/// <summary>The rewards had to be put into the gift box. The message tells the player.</summary>
public sealed class GiftBoxFallbackException(Exception cause) : GameErrorCodeException(
    $"{ErrorCodes.CodeOf(cause)}", CommonTexts.GetText("popup_send_to_gift_box_on_error_title"),
    CommonTexts.GetText("popup_send_to_gift_box_on_error_desc"), FollowUpAction.Through, cause)
{
    public override string Code => "10000";

    /// <summary>The rewards that are still in the gift box. The player has received the others.</summary>
    public IReadOnlyList<ItemAmount> Waiting { get; init; } = [];

    public async Task ShowAsync()
    {
        await ErrorPopupUtility.ShowPopupAsync(Title, Message, ErrorPopupTexts.CloseLabel);
        IsShown = true;
    }
}
