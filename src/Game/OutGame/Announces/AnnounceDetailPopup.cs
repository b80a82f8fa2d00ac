/*
 * Shows a news item and offers a button to its destination. Open is the usual way in: it fills the
 * popup through SetUp and then reports the item as read. SetUp hides the parts that have no
 * content, and shows the button only if IsOpen allows it and a destination is set. GoToDestination
 * then chooses between shop, scene, web form and link.
 */
using System.Globalization;
using Ostra.OutGame.Web;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.UI.Popup;

/// <summary>One piece of news, and the way to what it is about.</summary>
public sealed class AnnounceDetailPopup : ClosePopup
{
    /// <summary>
    /// Not passed on as a scene: GoToDestination turns this name into a request to open the
    /// currency purchase.
    /// </summary>
    const string GemShop = SceneNames.OutGameShop + "_dia";

    Text _title = null!, _desc = null!;
    Image _descImg = null!;
    Node _descImgArea = null!, _descTextArea = null!;
    ScrollArea _scrollView = null!;
    CommonTextButton _yesButton = null!;
    float _thresholdHeight = 640;

    protected override void OnCreate() => TakesEnter = true;

    /// <summary>Opens a news item, and marks it as read.</summary>
    public static void Open(AnnounceDTO announce)
    {
        AppServices.PopupProvider.Provide<AnnounceDetailPopup>().SetUp(announce);
        EventBus.Instance.Publish(new ReadAnnounceAction(announce.AnnounceId));
    }

    public void SetUp(AnnounceDTO announce)
    {
        _title.Value = announce.Title;
        var picture = IsSet(announce.DescriptionImagePath) ? ResourceLoader.LoadSpriteByPath(announce.DescriptionImagePath) : null;
        // Also hidden if a path is set but no picture could be loaded.
        _descImgArea.Active = picture is not null;
        if (picture is not null)
        {
            _descImg.Sprite = picture;
            // Keeps the picture's proportions at the given width: 1200 by 400 in a box 600 wide
            // becomes 200 high.
            _descImg.Box.Height = _descImg.Box.Width * picture.Size.Y / picture.Size.X;
        }
        _descTextArea.Active = IsSet(announce.Description);
        // Only scratch campaigns use the description as a format, with title, option and end date
        // as {0} to {2}. Other texts are shown as they are, so braces in them do no harm.
        _desc.Value = announce.Category == AnnounceCategory.ScratchCampaign
            ? string.Format(CultureInfo.CurrentCulture, announce.Description, announce.CampaignTitle, announce.OptionText,
                TimeUtility.FormatDateTime(announce.EndDate, withZone: true)) : announce.Description;
        var presented = announce.Category is AnnounceCategory.Event or AnnounceCategory.Awakening ? announce.AwakeningAppealItems
            : announce.GachaAppealItems;
        foreach (var (item, _) in presented) DetailSheets.Add(item, _scrollView.Node.Children[0]);
        // Measured after the picture, text and items are in place. Short news shrinks the area;
        // longer news scrolls within the threshold.
        _scrollView.Box.Height = Math.Min(_thresholdHeight, _scrollView.Node.Children[0].Box!.Height);
        _yesButton.Node.Active = IsOpen(announce) && (IsSet(announce.DestinationSceneName) || IsSet(announce.DestinationLink));
        _yesButton.Setup(IsSet(announce.DestinationName) ? announce.DestinationName : "", SoundCatalogue.Se.Collect);
        _yesButton.WhenTapped(() => GoToDestination(announce));
        Setup(useDefaultButtonSE: true);
    }

    /// <summary>
    /// Whether the destination is open to the player. The web shop may be closed; a gacha may have ended, or need a ticket that the player doesn't have.
    /// </summary>
    static bool IsOpen(AnnounceDTO announce)
    {
        if (announce.DestinationSceneName == SceneNames.OutGameGachaTop)
        {
            // An empty, non-numeric or 0 parameter means the gacha screen in general, which is
            // open. Any other number needs a page in the store.
            var isForOneGacha = int.TryParse(announce.DestinationSceneParam, CultureInfo.InvariantCulture, out var gacha) && gacha != 0;
            return !isForOneGacha || GachaTopStore.HasPageOf(gacha);
        }
        var isWebShop = announce.DestinationLink == CommonTexts.GetText("other_purchase_url");
        return !isWebShop || OfficialSiteBannerStore.Instance.CurrentBanner is not null;
    }

    void GoToDestination(AnnounceDTO announce)
    {
        var scene = announce.DestinationSceneName;
        // Must be checked before the general scene case, which would otherwise take this name. A
        // scene wins over a link.
        if (scene == GemShop) EventBus.Instance.Publish(new OpenCurrencyPurchaseAction());
        else if (IsSet(scene))
        {
            // The list below closes with the scene, so what it shows counts as read.
            EventBus.Instance.Publish(new CloseAnnounceListAction());
            SceneNavigator.OpenDeepLink(scene, announce.DestinationSceneParam);
        }
        else if (announce.Category == AnnounceCategory.ScratchCampaign)
            Node.Run(() => ScratchFormWebView.VisitAsync(announce.DestinationLink, Node.Life));
        else App.Open(string.Format(CultureInfo.InvariantCulture, announce.DestinationLink, announce.DestinationLinkParam));
    }

    /// <summary>
    /// A missing value can be empty or the UnsetText placeholder. Checking only for empty would let
    /// the placeholder pass as a path or destination.
    /// </summary>
    static bool IsSet(string value) => value is not ("" or AppConstants.UnsetText);
}
