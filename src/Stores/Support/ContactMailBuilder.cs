using System.Globalization;
using Shared.Utility;

namespace Ostra.Stores;

public enum InquiryKind { None = 0, PurchaseItem = 1, Opinion = 2 }

/// <summary>Opens a mail to support that already contains the player's id and their device.</summary>
public static class ContactMailBuilder
{
    /// <param name="inquiryId">Identifies the data that was uploaded; may be empty.</param>
    public static void ComposeMail(InquiryKind kind, string inquiryId)
    {
        var title = kind == InquiryKind.PurchaseItem ? "contact_us_purchase_item_mail_title" : "contact_us_opinion_mail_title";
        var version = AppVersionMasterAPI.GetGameVersion()?.GameVersion ?? 0;
        var content = VersionAPI.Get()?.LocalAssetBundleVersionAndroid ?? "";
        var body = Fill(CommonTexts.GetText("contact_us_mail_body"), AccountAPI.GetDisplayableUserId(),
            version.ToString(CultureInfo.InvariantCulture), content, inquiryId);
        Open(CommonTexts.GetText("contact_us_mail_address"), CommonTexts.GetText(title), body);
    }

    /// <summary>Opens a mail if neither the player's data nor the master data can be read.</summary>
    public static void ComposeFallbackMail(InquiryKind kind, string userId, string inquiryId) => Open(
        Deployment.Get("support.address"),
        LocalizedText.Get(kind switch
        {
            InquiryKind.PurchaseItem => "contact-us-mailer-purchase-item-subject",
            InquiryKind.Opinion => "contact-us-mailer-opinion-subject",
            _ => "contact-us-mailer-default-subject",
        }),
        Fill($$"""
            Thank you for your feedback.

            Please fill in all the following sections.
            If you have any sort of domain restrictions set up then you may not be able to receive e-mails from the Fernquill management team.
            Please make sure that you can receive e-mails from "@{{Deployment.Get("support.domain")}}".
            We receive "unable to deliver" messages frequently so it's extra important to ensure you can receive correspondence from us.

            Content: Attention!
            Send the e-mail without deleting any of the following text.

            ＝＝＝＝＝＝＝＝＝＝
            Player ID: {user_id}
            OS Version: {os_name}
            App Version: {app_version}
            Device Type: {model}
            Inquiry ID: {cs_data_id}
            System Language: {system_language}
            App Language: {app_language}
            ＝＝＝＝＝＝＝＝＝＝
            """, userId, "non", "non", inquiryId));

    static string Fill(string body, string userId, string masterVersion, string resourceVersion, string inquiryId) => body
        .Replace("{user_id}", userId).Replace("{os_name}", App.System).Replace("{app_version}", App.Version).Replace("{master_version}", masterVersion)
        .Replace("{resource_version}", resourceVersion).Replace("{system_language}", App.Language).Replace("{app_language}", TextTables.Language.Code())
        .Replace("{model}", App.Device).Replace("{cs_data_id}", inquiryId);

    static void Open(string recipient, string subject, string body)
    {
        if (App.Open($"mailto:{recipient}?subject={Uri.EscapeDataString(subject)}&body={Uri.EscapeDataString(body)}")) return;
        // Without a mail program, show the player the address and the text, and let them copy it.
        ErrorPopupUtility.ShowQuestion(subject, $"{recipient}\n\n{body}", LocalizedText.Get("contact-us-mailer-copy"), () =>
        {
            App.Copy($"{subject}\n\n{body}");
            ErrorPopupUtility.ShowClosePopup(LocalizedText.Get("contact-us-mailer-copied-title"),
                LocalizedText.Format("contact-us-mailer-copied", recipient));
        });
    }
}
